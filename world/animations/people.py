"""How the figures of the battle maps move. One file for each way of moving and each weapon; the game puts the
texture of the unit in the place of the file's own."""
from cells import CELLS
from stage import Stage

# The order is the number by which the battle calls them.
CLIPS = (
    "00_still", "01_wait", "01_move", "01_set_up", "01_set_up_idle", "02_attack", "02_attack_idle", "03_magic", "03_magic_idle", "04_special", "04_special_idle",
    "08_damage", "09_knockout", "10_skill", "11_guard", "12_avoid", "13_gray", "14_alert", "15_mystery_available", "16_mystery_ready",
)
MOVES = {"walk": 1, "heavy": 2, "eque": 3, "fly": 4}
SWORD, AXE, SPEAR, BOW, HAND, BOOK, WAND = range(1, 8)


def figure(image, move, weapon):
    """The feet stand at (0, 0) and it looks to the right."""
    s = Stage(image, CELLS)
    lift, neck = {3: (0, 203), 4: (43, 179)}.get(move, (0, 136))
    hips = neck - 79
    s.part("shadow", "shadow", scale=[1.15, 0.9] if move == 3 else 1)
    all_ = s.part("all", scale=[-1, 1])
    place = {}

    def part(name, cell, x, y, inside=None, **look):
        place[name] = (x, y)
        return s.part(name, cell, inside if inside is not None else all_, at=[x, y], **look)

    if move == 3:
        part("mount", "mount", 12, 130)
    part("cape", "cape", 0, neck)
    part("hair", "hair", 0, neck)
    part("arm2", "arm", 37, neck - 16, turn=24)
    if move != 3:
        part("leg1", "leg", -20, hips)
        part("leg2", "leg", 20, hips)
    part("torso", "torso", 0, neck)
    if move == 3:
        part("leg1", "leg", 12, hips - 4, turn=-14)
    arm = part("arm", None, -38, neck - 16, turn=-30)
    held = {HAND: (180, 0.42, -62), BOOK: (34, 0.46, -58)}.get(weapon, (50, 0.54, -57))
    grip = {"cell": "weapon", "at": [0, held[2]], "turn": held[0], "scale": held[1]}
    arm["children"] = [{"name": "weapon", **grip}, {"name": "sleeve", "cell": "arm"}] if weapon not in (HAND, BOOK) else [{"name": "sleeve", "cell": "arm"}, {"name": "weapon", **grip}]
    part("head", "head", 0, neck)

    def sway(frames, high, more=None):
        """Breathing: the upper body goes up and down, the head a little later."""
        keys = {}
        for name in ("cape", "hair", "arm2", "torso", "arm", "head"):
            x, y = place[name]
            late = frames * (0.08 if name in ("head", "hair") else 0)
            keys[name] = {"at": [[0, [x, y]], [frames / 2 + late, [x, y + high], "inOut"], [frames, [x, y], "inOut"]]}
        if move == 4:
            keys["all"] = {"at": [[0, [0, 0]], [frames / 2, [0, 10], "inOut"], [frames, [0, 0], "inOut"]]}
            beats = max(2, frames // 15)
            keys["cape"]["scale"] = [[i * frames / beats, [1 if i % 2 == 0 else 0.72, 1 if i % 2 == 0 else 1.06], "inOut"] for i in range(beats + 1)]
        else:
            keys["cape"]["scale"] = [[0, 1], [frames / 2, [1.04, 0.98], "inOut"], [frames, 1, "inOut"]]
        for part_, change in (more or {}).items():
            keys[part_] = keys.get(part_, {}) | change
        return keys

    def swing(base, *rows):
        return [[frame, base + by, *way] for frame, by, *way in rows]

    aim, hold = -30, held[0]
    if weapon in (SWORD, AXE):
        blow = {"arm": {"turn": [[0, aim], [8, -165, "out"], [13, -62, "in"], [22, -56], [32, aim, "inOut"]]}, "weapon": {"turn": [[0, hold], [8, 128, "out"], [13, 158, "in"], [22, 150], [32, hold, "inOut"]]}}
    elif weapon == SPEAR:
        blow = {"arm": {"turn": [[0, aim], [8, -40, "out"], [12, -84, "in"], [22, -84], [32, aim, "inOut"]]}, "weapon": {"turn": [[0, hold], [6, 130], [12, 172], [22, 172], [32, hold, "inOut"]], "at": [[0, [0, held[2]]], [8, [0, held[2] + 24]], [12, [0, held[2] - 26], "in"], [22, [0, held[2] - 20]], [32, [0, held[2]]]]}}
    elif weapon == BOW:
        blow = {"arm": {"turn": [[0, aim], [8, -86, "out"], [14, -86], [16, -94], [22, -86], [32, aim, "inOut"]]}, "weapon": {"turn": [[0, hold], [8, 88, "out"], [22, 88], [32, hold, "inOut"]]}, "arm2": {"turn": [[0, 24], [8, -70, "out"], [13, -40], [15, -110], [32, 24, "inOut"]]}}
    elif weapon == HAND:
        blow = {"arm": {"turn": [[0, aim], [7, 20, "out"], [12, -92, "in"], [20, -88], [32, aim, "inOut"]]}}
    else:
        blow = {"arm": {"turn": [[0, aim], [10, -118, "out"], [24, -112], [32, aim, "inOut"]]}, "weapon": {"turn": [[0, hold], [10, 118, "out"], [24, 112], [32, hold, "inOut"]]}}
    lunge = {"at": [[0, [0, 0]], [7, [-12, 0], "out"], [13, [34, 0], "in"], [22, [30, 0]], [32, [0, 0], "inOut"]]}
    if weapon in (BOW, BOOK, WAND):
        lunge = {"at": [[0, [0, 0]], [10, [-6, 4], "out"], [16, [-14, 0]], [32, [0, 0], "inOut"]]}
    cast = {"arm": {"turn": [[0, aim], [12, -140, "out"], [30, -134], [42, aim, "inOut"]]}, "arm2": {"turn": [[0, 24], [12, 130, "out"], [30, 126], [42, 24, "inOut"]]}, "all": {"at": [[0, [0, 0]], [12, [0, 16], "out"], [30, [0, 14]], [42, [0, 0], "in"]], "color": [[0, "#ffffff"], [14, "#fff0b0"], [30, "#fff0b0"], [42, "#ffffff"]]}}
    hurt = {"head": {"cell": [[0, "hurt"]], "turn": [[0, 0], [4, 14, "out"], [24, 4]]}, "all": {"at": [[0, [0, 0]], [3, [-22, 4], "out"], [7, [-10, 0]], [10, [-16, 0]], [24, [-8, 0], "inOut"]], "color": [[0, "#ff6a5a"], [10, "#ffc0b0"], [16, "#ffffff"]]}}
    fall = {"head": {"cell": [[0, "hurt"]]}, "all": {"turn": [[0, 0], [9, 78, "in"]], "at": [[0, [0, 0]], [9, [-30, 18], "in"]], "alpha": [[0, 1], [9, 0.85], [18, 0]], "color": [[0, "#ffffff"], [9, "#a0a0c8"]]}, "shadow": {"alpha": [[0, 1], [9, 0.3]]}}
    guard = {"all": {"scale": [[0, [-1, 1]], [4, [-1.05, 0.9], "out"], [20, [-1.04, 0.92]], [30, [-1, 1], "inOut"]], "color": [[0, "#a8d0ff"], [16, "#c8e0ff"], [30, "#ffffff"]]}, "arm": {"turn": [[0, aim], [4, -92, "out"], [22, -92], [30, aim, "inOut"]]}}
    dodge = {"all": {"at": [[0, [0, 0]], [6, [-54, 12], "out"], [16, [-54, 0]], [28, [0, 0], "inOut"]], "alpha": [[0, 1], [4, 0.6], [16, 0.8], [24, 1]]}}
    ready = {"arm": {"turn": [[0, aim - 26], [15, aim - 34, "inOut"], [30, aim - 26, "inOut"]]}}
    steps = {"leg1": {"turn": [[0, 24], [8, -24, "inOut"], [16, 24, "inOut"]]}} | ({} if move == 3 else {"leg2": {"turn": [[0, -24], [8, 24, "inOut"], [16, -24, "inOut"]]}})
    gold = lambda deep: {"all": {"color": [[0, "#ffffff"], [20, deep, "inOut"], [40, "#ffffff", "inOut"]]}}
    rows = {
        "00_still": (30, {}), "01_wait": (60, sway(60, 4)), "01_move": (16, sway(16, 5, steps)),
        "01_set_up": (30, sway(30, 3, ready | {"all": {"at": [[0, [0, 0]], [6, [0, 22], "out"], [12, [0, 0], "in"]]}})), "01_set_up_idle": (30, sway(30, 3, ready)),
        "02_attack": (32, blow | {"all": lunge}), "03_magic": (42, cast), "04_special": (42, {**blow, "all": lunge | cast["all"]}),
        "08_damage": (30, hurt), "09_knockout": (60, fall), "10_skill": (42, cast), "11_guard": (30, guard), "12_avoid": (28, dodge),
        "13_gray": (60, sway(60, 2, {"all": {"color": [[0, "#7c7c94"]]}})), "14_alert": (24, sway(24, 3, {"all": {"color": [[0, "#ffffff"], [12, "#ff9a8a", "inOut"], [24, "#ffffff", "inOut"]]}})),
        "15_mystery_available": (40, sway(40, 4, gold("#fff0a0"))), "16_mystery_ready": (40, sway(40, 6, gold("#ffd060"))),
    }
    for name in CLIPS:
        frames, keys = rows.get(name) or rows["01_set_up_idle"]
        if move == 4 and "all" in keys and "at" not in keys["all"]:
            keys = keys | {"all": keys["all"] | {"at": [[0, [0, 0]], [frames / 2, [0, 10], "inOut"], [frames, [0, 0], "inOut"]]}}
        s.clip(name, frames, **keys)
    return s


def thing(image):
    """An object on the map: it shakes when it is hit, and breaks. (0, 0) is the middle of its tile of 125 pixels."""
    s = Stage(image, {"all": (0, 0, 320, 340, 160, 320)})
    s.part("all", "all", s.part("place", at=[0, -50], scale=0.37))
    shake = {"all": {"turn": [[0, 0], [3, -7], [7, 6], [11, -4], [16, 0]], "color": [[0, "#ff9a8a"], [12, "#ffffff"]]}}
    rows = {"08_damage": (30, shake), "11_guard": (30, shake), "09_knockout": (60, {"all": {"scale": [[0, 1], [9, [1.2, 0.3], "in"]], "alpha": [[0, 1], [6, 0.9], [14, 0]]}}), "13_gray": (30, {"all": {"color": [[0, "#7c7c94"]]}})}
    for name in CLIPS:
        frames, keys = rows.get(name, (30, {}))
        s.clip(name, frames, **keys)
    return s
