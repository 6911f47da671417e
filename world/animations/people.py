"""How the figures of the battle maps move. One file for each way of moving and each weapon; the game puts the
texture of the unit in the place of the file's own.

An animation is a row of poses: the frame, the way there, and what differs from standing at ease. The figure looks to
the right with its feet at (0, 0).
"""
from cells import CELLS
from stage import Stage

# The order is the number by which the battle calls them.
CLIPS = (
    "00_still", "01_wait", "01_move", "01_set_up", "01_set_up_idle", "02_attack", "02_attack_idle", "03_magic", "03_magic_idle", "04_special", "04_special_idle",
    "08_damage", "09_knockout", "10_skill", "11_guard", "12_avoid", "13_gray", "14_alert", "15_mystery_available", "16_mystery_ready",
)
MOVES = {"walk": 1, "heavy": 2, "eque": 3, "fly": 4, "stand": 9}
WALK, HEAVY, EQUE, FLY, STAND = MOVES.values()
SWORD, AXE, SPEAR, BOW, HAND, BOOK, WAND = range(1, 8)

# What a pose can say. Angles: an arm or leg hangs down at 0 and points forwards at 90; a weapon points up at 0 and
# forwards at 90; whatever leans or nods does it forwards.
EASE = {
    "x": 0, "y": 0, "turn": 0, "wide": 1, "high": 1, "color": "#ffffff", "alpha": 1,  # the whole figure
    "lean": 0, "nod": 0, "face": None, "rise": 0,  # the upper body
    "arm": 30, "arm2": -24, "weapon": 20, "thrust": 0, "leg1": 0, "leg2": 0,
    "cape": 1, "mount": 0, "shank1": 0, "shank2": 0, "trail": 0, "glow": 0, "arrow": 0, "draw": 0,
}
GRIP = {HAND: (0.42, -62), BOOK: (0.46, -58)}  # how large the weapon is, and how far below the shoulder
TIP = {SWORD: 270, AXE: 200, SPEAR: 330, BOW: 0, HAND: 130, BOOK: 40, WAND: 264}


def blow(weapon):
    """Poses of the plain attack; its strongest moment is frame 12."""
    if weapon == SPEAR:
        back, hit = dict(x=-20, lean=-12, arm=40, weapon=84, thrust=30, nod=-4), dict(x=52, lean=16, arm=84, weapon=90, thrust=-34, face="shout", leg1=26, leg2=-26)
        return [(0, {}), (7, back, "out"), (9, back), (12, hit, "in"), (19, hit | dict(x=48)), (32, {}, "inOut")]
    if weapon == BOW:
        aim = dict(arm=88, weapon=2, arm2=62, lean=-4, arrow=1, face=None)
        drawn, shot = aim | dict(draw=1, arm2=30, lean=-9, x=-8), dict(arm=92, weapon=6, arm2=-50, lean=4, x=-4, face="shout", arrow=1, draw=-9)
        return [(0, {}), (5, aim, "out"), (10, drawn, "inOut"), (12, drawn), (14, shot, "in"), (14.1, shot | dict(arrow=0), "hold"), (20, shot | dict(arrow=0, lean=0)), (32, {}, "inOut")]
    if weapon == HAND:
        back, hit = dict(x=-16, lean=-14, arm=-34, arm2=50, nod=-4), dict(x=54, lean=20, arm=96, arm2=-70, face="shout", leg1=24, leg2=-30)
        return [(0, {}), (7, back, "out"), (9, back), (12, hit, "in"), (18, hit | dict(x=50)), (32, {}, "inOut")]
    if weapon in (BOOK, WAND):
        back, hit = dict(x=-10, lean=-10, arm=142, weapon=-6, glow=0.8, arm2=-40, nod=-5), dict(x=16, lean=13, arm=88, weapon=40, glow=1.5, face="shout", arm2=-60)
        return [(0, {}), (8, back, "out"), (10, back), (13, hit, "in"), (20, hit | dict(glow=0.4)), (32, {}, "inOut")]
    slow = 2 if weapon == AXE else 0
    back, hit = dict(x=-18, y=4, lean=-16, arm=144, weapon=2, arm2=20, nod=-6, leg1=14), dict(x=46, lean=20, arm=58, weapon=112, arm2=-60, trail=1, face="shout", leg1=28, leg2=-26, nod=4)
    return [(0, {}), (7 + slow / 2, back, "out"), (9 + slow / 2, back), (12, hit, "in"), (16, hit | dict(trail=0)), (21, hit | dict(trail=0, x=42)), (32, {}, "inOut")]


def leap(weapon):
    """Poses of the special attack: light gathers, a jump, and down with it."""
    crouch = dict(high=0.86, wide=1.07, arm=10, glow=0.7, nod=6, color="#fff0c0")
    up = dict(x=10, y=92, lean=-16, arm=150, weapon=4, glow=1.2, arm2=40, leg1=46, leg2=-20, face="shout", color="#fff4d0")
    if weapon in (BOW, BOOK, WAND):
        up |= dict(x=-6, lean=-6, arm=158, weapon=0, arm2=-120)
        down = dict(x=10, y=64, lean=14, arm=92, weapon=0 if weapon == BOW else 44, arm2=-80, glow=2.2, face="shout")
    else:
        down = dict(x=58, y=0, high=0.92, wide=1.05, lean=26, arm=64, weapon=116, arm2=-80, trail=1, glow=0.6, face="shout", leg1=34, leg2=-34)
    return [(0, {}), (8, crouch, "out"), (11, crouch), (19, up, "out"), (23, up | dict(y=96)), (27, down, "in"), (32, down | dict(trail=0, glow=0)), (42, {}, "inOut")]


def clips(weapon):
    """For each animation its length and its poses."""
    caster = weapon in (BOOK, WAND)
    ready = dict(arm=48, weapon=34, lean=5, high=0.985) if weapon != BOW else dict(arm=74, weapon=4, lean=2)
    cast = dict(y=12, arm=150, weapon=2, arm2=-130, nod=-8, lean=-4, glow=1.3, color="#fff6d8")
    release = dict(y=4, arm=104 if caster else 160, weapon=26 if caster else 0, arm2=-100, lean=9, glow=2.1, face="shout", color="#ffffff")
    raised = dict(arm=158, weapon=-4, arm2=-60, nod=-6)
    step = dict(lean=9, leg1=34, leg2=-34, arm=14, arm2=-40, shank1=24, shank2=-24, mount=-3)
    tired = dict(color="#a6a4ba", nod=9, lean=4, arm=16, weapon=30)

    def sway(frames, rise, still=None, other=None):
        """Breathes around a pose; at half the way it may turn to another."""
        still = still or {}
        return frames, [(0, still), (frames / 2, still | dict(rise=rise, cape=1.04) | (other or {}), "inOut"), (frames, still, "inOut")]

    def back(*poses):
        return [*poses, (30, {}, "inOut")]

    wink = [(0, {}), (30, dict(rise=4, cape=1.04), "inOut"), (60, {}, "inOut"), (90, dict(rise=4, cape=1.04), "inOut"), (96, dict(rise=3.8, face="blink"), "hold"), (100, dict(rise=3, face=None), "hold"), (120, {}, "inOut")]
    return {
        "00_still": (30, [(0, {})]), "01_wait": (120, wink),
        "01_move": (16, [(0, step), (4, step | dict(leg1=0, leg2=0, shank1=0, shank2=0, y=9, arm=32), "inOut"), (8, step | dict(leg1=-34, leg2=34, arm=50, arm2=0, shank1=-24, shank2=24, mount=3), "inOut"), (12, step | dict(leg1=0, leg2=0, shank1=0, shank2=0, y=9, arm=32, mount=0), "inOut"), (16, step, "inOut")]),
        "01_set_up": (30, [(0, {}), (4, dict(high=0.9, wide=1.05), "out"), (10, raised | dict(y=34, leg1=20, leg2=-20, face="shout"), "out"), (16, raised | dict(high=0.93, wide=1.03, face="shout"), "in"), (22, raised), (30, {}, "inOut")]),
        "01_set_up_idle": sway(30, 5, ready), "02_attack": (32, blow(weapon)),
        "02_attack_idle": sway(20, 3, next(pose for frame, pose, *_ in blow(weapon) if frame >= 7) | dict(x=0)),
        "03_magic": (42, [(0, {}), (12, cast, "out"), (20, cast | dict(glow=1.7, y=16), "inOut"), (24, release, "in"), (31, release | dict(glow=0)), (42, {}, "inOut")]),
        "03_magic_idle": sway(30, 5, cast | dict(glow=1), dict(glow=1.6)),
        "04_special": (42, leap(weapon)), "04_special_idle": sway(20, 3, dict(high=0.93, wide=1.04, arm=12, glow=0.8, color="#fff0c0"), dict(glow=1.5)),
        "08_damage": (30, back((0, dict(face="hurt", color="#ff7a68")), (3, dict(x=-28, y=6, lean=-20, nod=-14, face="hurt", color="#ff9a88", arm=70, arm2=-70, leg1=20), "out"), (8, dict(x=-20, lean=-9, nod=6, face="hurt", arm=10)), (20, dict(x=-14, lean=4, nod=12, face="hurt", high=0.97)))),
        "09_knockout": (60, [(0, dict(face="hurt")), (4, dict(x=-18, y=22, turn=30, face="hurt", arm=100, arm2=-90, color="#e0d8f0"), "out"), (9, dict(x=-46, y=8, turn=84, face="hurt", arm=120, arm2=-100, leg1=16, color="#a8a8d0", alpha=0.9), "in"), (18, dict(x=-46, y=8, turn=84, face="hurt", arm=120, arm2=-100, leg1=16, color="#8080b8", alpha=0))]),
        "10_skill": (42, [(0, {}), (5, dict(high=0.92, wide=1.04), "out"), (12, raised | dict(y=20, glow=1.2, face="shout"), "out"), (18, raised | dict(glow=1.6, face="shout"), "in"), (30, raised | dict(glow=0.6)), (42, {}, "inOut")]),
        "11_guard": (30, back((0, dict(color="#b8dcff")), (3, dict(x=-10, high=0.9, wide=1.06, lean=-6, nod=10, arm=80, weapon=-14, arm2=30, color="#8cc4ff", glow=0.9, leg1=18, leg2=-18), "out"), (18, dict(x=-6, high=0.93, wide=1.04, nod=8, arm=78, weapon=-12, arm2=30, color="#d0e8ff", leg1=16, leg2=-16)))),
        "12_avoid": (30, back((0, {}), (3, dict(high=0.9), "out"), (7, dict(x=-58, y=26, lean=-18, leg1=40, leg2=10, arm=70, arm2=-60, alpha=0.6), "out"), (12, dict(x=-66, high=0.92, lean=10, alpha=0.85), "in"), (18, dict(x=-62)))),
        "13_gray": sway(80, 2, tired), "14_alert": sway(24, 4, ready, dict(color="#ff9a8a")),
        "15_mystery_available": sway(40, 4, {}, dict(color="#fff0a0", glow=0.8)),
        "16_mystery_ready": sway(30, 7, raised | dict(glow=0.8, color="#fff4c8"), dict(color="#ffd870", glow=1.6)),
    }


def figure(image, move, weapon):
    s = Stage(image, CELLS)
    lift, neck = {EQUE: (0, 203), FLY: (43, 179)}.get(move, (0, 136))
    hips = neck - 79
    s.part("shadow", "shadow", scale=[1.15, 0.9] if move == EQUE else 1)
    all_ = s.part("all")
    body = s.part("body", inside=all_, scale=[-1, 1])
    if move == EQUE:
        mount = s.part("mount", inside=body, at=[12, 130])
        s.part("shank3", "shank", mount, at=[-49, -41], color="#b0a0b0")
        s.part("shank4", "shank", mount, at=[56, -41], color="#b0a0b0")
        s.part("coat", "mount", mount)
        s.part("shank1", "shank", mount, at=[-33, -41])
        s.part("shank2", "shank", mount, at=[71, -41])
    # The upper body turns around the hips; the legs lie between its back and its front.
    behind = s.part("back", inside=body, at=[0, hips])
    s.part("cape", "cape", behind, at=[0, 79])
    s.part("hair", "hair", behind, at=[0, 79])
    s.part("arm2", "arm", behind, at=[37, 63])
    if move != EQUE:
        s.part("leg1", "leg", body, at=[-20, hips])
        s.part("leg2", "leg", body, at=[20, hips])
    front = s.part("front", inside=body, at=[0, hips])
    s.part("torso", "torso", front, at=[0, 79])
    if move == EQUE:
        s.part("leg1", "leg", front, at=[12, -4], turn=-14)
    head = s.part("head", "head", front, at=[0, 79])
    s.part("face", None, head)
    size, reach = GRIP.get(weapon, (0.54, -57))
    s.part("trail", "trail", front, at=[-38, 63], alpha=0, add=True)
    arm = s.part("arm", inside=front, at=[-38, 63])
    if weapon in (HAND, BOOK):  # they lie over the hand, all others in it
        s.part("sleeve", "arm", arm)
    held = s.part("weapon", "weapon", arm, at=[0, reach], scale=size)
    s.part("glow", "glow", held, at=[0, TIP[weapon]], alpha=0, add=True)
    if weapon not in (HAND, BOOK):
        s.part("sleeve", "arm", arm)
    if weapon == BOW:
        s.part("arrow", "arrow", front, alpha=0)

    def values(pose):
        """The pose in the parts' own numbers; the pictures look to the left."""
        p = EASE | pose
        rows = {
            "all": {"at": [p["x"], p["y"] + (p["rise"] * 2 if move == FLY else 0)], "turn": p["turn"], "scale": [p["wide"], p["high"]], "color": p["color"], "alpha": p["alpha"]},
            "back": {"turn": p["lean"], "at": [0, hips + p["rise"]]}, "front": {"turn": p["lean"], "at": [0, hips + p["rise"]]},
            "head": {"turn": p["nod"]}, "hair": {"turn": p["nod"]}, "face": {"cell": p["face"]},
            "arm": {"turn": -p["arm"]}, "arm2": {"turn": -p["arm2"]},
            "weapon": {"turn": 180 if weapon == HAND else p["arm"] + (p["weapon"] if weapon != BOOK else p["weapon"] * 0.4 - 4), "at": [0, reach + p["thrust"]]},
            "cape": {"scale": [p["cape"], 2 - p["cape"]]}, "leg1": {"turn": -p["leg1"] if move != EQUE else -14 - 0.3 * p["leg1"]},
            "trail": {"alpha": p["trail"]}, "glow": {"alpha": min(1, p["glow"]), "scale": p["glow"] * 1.1 / size},
            "shadow": {"alpha": 1 - min(0.6, p["y"] / 160) if p["alpha"] == 1 else 0.4 * p["alpha"]},
        }
        if move == EQUE:
            rows["mount"] = {"turn": p["mount"]}
            rows |= {f"shank{i}": {"turn": -p["shank1" if i in (1, 4) else "shank2"]} for i in range(1, 5)}
        else:
            rows["leg2"] = {"turn": -p["leg2"]}
        if weapon == BOW:
            rows["arrow"] = {"alpha": p["arrow"], "at": [-100 + 34 * p["draw"], 74]}
        return rows

    rest = values({})
    for name, look in rest.items():
        s.named[name] |= {what: value for what, value in look.items() if value is not None}
    for name, (frames, poses) in clips(weapon).items():
        keys = {}
        for frame, pose, *way in poses:
            for part, look in values(pose).items():
                for what, value in look.items():
                    rows = keys.setdefault((part, what), [])
                    at_once = what == "cell" or part == "trail" and rows and value > rows[-1][1]
                    rows.append([frame, value, *(["hold"] if at_once else way)])
        moved = {}
        for (part, what), rows in keys.items():
            if any(value != rest[part][what] for _, value, *_ in rows):
                moved.setdefault(part, {})[what] = rows[:1] if all(row[1] == rows[0][1] for row in rows) else rows
        if move == FLY:  # wings always beat
            beats = max(2, frames // 15 * 2)
            moved.setdefault("cape", {})["scale"] = [[i * frames / beats, [1, 1] if i % 2 == 0 else [0.74, 1.06], "inOut"] for i in range(beats + 1)]
        s.clip(name, frames, **moved)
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
