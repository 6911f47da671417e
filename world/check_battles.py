"""Finds battles of the sample world that could not be fought as meant."""
import json
import re

TERRAIN = {"#": 2, "T": 3, "~": 4, "^": 5, "%": 7, "*": 8}  # as in server/BattleMap.cpp; all else is 1
WALL = 9  # what costs this or more stops every move, and pushes too
MOVES = [None, "walk", "heavy", "eque", "fly", "walk2", "eque2", "heavy2", "fly2", "nomove"]
ATTACK, SUPPORT, MYSTERIES = 1, 2, (10, 11)
NEAR, TILE_EFFECT = 1, 2
ON_A_MAP = 2
ITEM = 3
WINDOW = 8  # rows of a map that show at once


def battle_id(row):
    return "_".join(f"{row[place]:03d}" for place in ("world", "midmap", "quest", "battle"))


def skills(tables):
    """The area of a skill decides whom it reaches; without one it reaches nobody."""
    areas = {row["id"]: json.loads(row["json"]) for row in tables["skill_radius"]}
    scripts = {row["id"]: row["json"] for row in tables["skill_effect"]}
    for row in tables["skill"]:
        area, kind = areas.get(row["radius_id"], {"list": [], "type": 0}), row["type"]
        if kind in (ATTACK, SUPPORT, *MYSTERIES) and not area["list"]:
            yield f"skill {row['id']}: reaches nobody, for it has no area"
        if len(area["list"]) > 1 and '"defence"' in scripts.get(row["skillEffectId"], ""):
            yield f"skill {row['id']}: its script strikes one defender, who is missing when there is an area"
        if kind == ATTACK and len(area["list"]) > 1:
            yield f"skill {row['id']}: an attack by hand strikes one tile; areas belong to mysteries"
        if area["type"] == NEAR and row["__range"] > 1:
            yield f"skill {row['id']}: the area turns with the direction, so it tears apart beyond range 1"
        if kind in MYSTERIES and not 5 <= row["__count"] <= 9:  # five levels lower it, and one digit shows it
            yield f"skill {row['id']}: needs a charge from 5 to 9"


def quests(tables):
    """A quest is cleared by all its battles, so each difficulty has all of them; on a map each of the three shows."""
    quests = {battle_id(row | {"battle": 0})[:-4] for row in tables["quest"]}
    details = {(battle_id(row), row["difficulty"]) for row in tables["battleDetail"]}
    fights = [battle_id(row) for row in tables["battle"] if not row["scenarioId"]]
    for battle in (battle_id(row) for row in tables["battle"]):
        if battle[:-4] not in quests:
            yield f"battle {battle}: belongs to no quest"
    maps = {battle_id(row | {"quest": 0, "battle": 0})[:7] for row in tables["midmap"] if row["type"] == ON_A_MAP}
    for battle in fights:
        shown = {1, 2, 3} if battle[:7] in maps else {level for other, level in details if other[:-4] == battle[:-4]}
        for difficulty in shown:
            if (battle, difficulty) not in details:
                yield f"battleDetail {battle}: has no difficulty {difficulty}, which its quest shows"


def sources(tables):
    """Whoever looks for something is told of each battle that drops it, and everybody's memories can be found."""
    rewards = {row["id"]: row["param"] for row in tables["reward"] if row["type"] == ITEM}
    told = {(row["id"], battle_id(row), row["difficulty"]) for row in tables["item_get"]}
    for row in tables["battleDetail"]:
        enemies = [enemy for enemy in tables["enemy"] if enemy["id"].startswith(f"{battle_id(row)}_{row['difficulty']}")]
        # the first two things of an enemy are what every shadow leaves
        for reward in [row.get(f"drop{n}") for n in range(1, 5)] + [enemy.get(f"reward{n}") for enemy in enemies for n in (3, 4)]:
            if reward in rewards and (rewards[reward], battle_id(row), row["difficulty"]) not in told:
                yield f"item_get: nobody is told that {rewards[reward]} drops in {battle_id(row)} {row['difficulty']}"
    for memory in {row["fragmentId"] for row in tables["character"] if row["fragmentId"]} - {item for item, *_ in told}:
        yield f"item_get: there is no way to {memory}"


class Field:
    def __init__(self, tables, battle, plan):
        self.costs = {row["id"]: row for row in tables["tile_type"]}
        self.name, self.plan, self.rows = f"map {battle}", plan, plan["tiles"][::-1]

    def cost(self, at, move):
        x, y = at
        if not (0 <= y < len(self.rows) and 0 <= x < len(self.rows[0])):
            return WALL
        return self.costs[TERRAIN.get(self.rows[y][x], 1)][MOVES[move]]

    def reach(self, start, move):
        """All tiles that a unit comes to in time, whatever stands in its way."""
        seen, edge = {start}, [start]
        while edge:
            x, y = edge.pop()
            for at in ((x - 1, y), (x + 1, y), (x, y - 1), (x, y + 1)):
                if at not in seen and 0 <= self.cost(at, move) < WALL:
                    seen.add(at)
                    edge.append(at)
        return seen

    def faults(self, details):
        starts = [tuple(at) for at in self.plan["players"]]
        if len({len(row) for row in self.rows}) != 1:
            yield f"{self.name}: its rows differ in length"
        if len(starts) < 5:
            yield f"{self.name}: a deck of four and a supporter need five places"
        ways = self.reach(starts[0], 1)
        header = min(max(WINDOW, self.plan["view"][1] + (WINDOW + 1) / 2), len(self.rows))  # its edge, in rows
        for number, difficulty in enumerate(self.plan["difficulty"], 1):
            where = f"{self.name} {number}"
            placed = [*difficulty["enemies"].values(), *difficulty["objects"].values()]
            taken = starts + [tuple(at) for at in placed]
            if len(set(taken)) != len(taken):
                yield f"{where}: two stand on one tile"
            for at in taken:
                if self.cost(at, 1) >= WALL:
                    yield f"{where}: nobody can stand on {at}"
            for name, (_, y) in difficulty["enemies"].items():
                if header - 1 <= y < header:
                    yield f"{where}: the header hides the head of {name} at first"
            for at in taken:
                if at not in ways:
                    yield f"{where}: there is no way to {at}"
            for goal in re.findall(r"c_tile==(\d+),(\d+)", details.get(number, "")):
                if tuple(map(int, goal)) not in ways:
                    yield f"{where}: there is no way to the goal {goal}"
        if details and len(self.plan["difficulty"]) != len(details):
            yield f"{self.name}: {len(self.plan['difficulty'])} difficulties, but {len(details)} rows of battleDetail"


def faults(tables, maps):
    yield from skills(tables)
    yield from quests(tables)
    yield from sources(tables)
    codes = {row["id"]: row["code"].replace(" ", "") for row in tables["winlose_condition"]}
    for battle, plan in maps.items():
        details = {row["difficulty"]: codes.get(row["win_condition"], "") for row in tables["battleDetail"] if battle_id(row) == battle}
        yield from Field(tables, battle, plan).faults(details)
    tiles = {str(row["id"]) for row in tables["tile_type"]}
    for row in tables["map_object"]:
        if row["reward_type"] == TILE_EFFECT and row["reward"] not in tiles:
            yield f"map_object {row['id']}: {row['reward']} is no tile_type"
