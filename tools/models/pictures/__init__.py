#: Every picture of the career, and the module that takes it.
ALL = {
    **{f"opp-{number:02}": "opponents" for number in range(1, 16)},
    **{
        f"opp-{number:02}-{look}": "more_opponents"
        for number in range(1, 16)
        for look in range(1, 5 if number < 7 else 3)
    },
    **{
        f"trophies/{name}": "trophies"
        for name in ("pub-shield", "county-cup", "school-medal", "tour-trophy", "world-trophy")
    },
    **{
        f"backdrops/{name}": "rooms"
        for name in ("1-pub-league", "2-county", "3-dart-school", "4-pro-tour", "5-the-big-one")
    },
    "key-art": "key_art",
    "career-map": "career_map",
    "story-newspaper": "newspaper",
}
