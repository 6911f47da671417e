"""Finds ids in the sample world that point nowhere."""
import json
import pathlib
import sys

world = pathlib.Path(__file__).parent
tables = {file.stem: json.loads(file.read_text())[file.stem] for file in (world / "tables").glob("*.json")}


def id_of(row):
    if "id" in row:
        return str(row["id"])
    places = [f"{row[place]:03d}" for place in ("world", "midmap", "quest", "battle") if place in row]
    return "_".join(places + [str(row[key]) for key in ("difficulty",) if key in row])


ids = {name: {id_of(row) for row in rows} for name, rows in tables.items()}
ids["family"] = {row["cId2"] for row in tables["character"]}
ids["radius"], ids["story"] = ids["skill_radius"], {file.stem for file in (world / "scenarios").glob("*.json")}
ids["map"] = {file.stem for file in (world / "maps").glob("*.json")}
ids["drawn"] = ids["character"] | ids["equip"] | ids["item"]

# table, its columns ("#" stands for a number), the table they point into
links = """
character attack,support,mystery,all_mystery,leader skill
character exp_table_id characterExp
character mystery_exp_table_id mystery_mastery
character fragmentId item
character_image id character
character_home_voice id character
characterEvolution id family
characterEvolution afterEvoId character
characterEvolution fragmentId,itemId# item
characterSkill id family
characterSkill skillId skill
characterSkill itemId# item
sp_attack id character
skill skillEffectId skill_effect
skill radius_id,buf#_radius_id radius
skill buf# buf
skill buf#_condition skill_condition
enemy resourceId character
enemy skill#,passive# skill
enemy reward# reward
enemy AI ai_type
ally characterId character
ally attack,support,passive# skill
ally equipId equip
battle scenarioId story
battleDetail support# ally
battleDetail win_condition,lose_condition winlose_condition
battleDetail ai_move ai_move
battleDetail mission# questMission
battleDetail mission_reward#,reward,drop# reward
questMissionReward reward# reward
quest prerequisite quest
midmap eventId events
equip skill skill
equip character family
equip saleItemId item
equip exp_table_id equipExp
equipEvolution id,afterEvoId equip
gachaInfo characterId# character
gachaData id gachaInfo
gachaData itemId item
gachaData boxId,fixedBoxId gachaContents
gachaData scratchId scratchInfo
gachaContents contentId drawn
shopItemList id shop
shopItemList itemId,itemId# drawn
shop currencyId item
item_get id item
item_get shopId shop
itemPack param drawn
reward param drawn
arena reward_reach,reward_period,reward_ranking step_reward
step_reward reward# reward
events itemId item
events midmapId midmap
events shopId shop
events achiveReward,rankingReward step_reward
event_tutorial eventId events
mission categoryId mission_category
mission itemId drawn
loginBonusItem id loginBonus
loginBonusItem itemId drawn
functionRelease battleId battle
scenario id story
"""

faults = []


def check(where, value, target):
    if str(value) not in ("", "0") and str(value) not in ids[target]:
        faults.append(f"{where}: {value} is no {target}")


for line in links.split("\n"):
    if not line:
        continue
    table, columns, target = line.split()
    numbered = [c.replace("#", n) for c in columns.split(",") for n in (" 12345" if "#" in c else " ")]
    for row in tables[table]:
        for column in numbered:
            if column.strip() in row:
                check(f"{table} {id_of(row)} {column}", row[column.strip()], target)

for row in tables["battle"]:
    if not row["scenarioId"]:
        check(f"battle {id_of(row)}", id_of(row), "map")
        check(f"battle {id_of(row)}", id_of(row) + "_1", "battleDetail")
for row in tables["in_midmap"]:
    for quest in json.loads(row["json"])["quests"]:
        for id in [quest["id"], *quest["next"]]:
            check(f"in_midmap {row['id']}", id, "quest")
        for id in quest["battles"]:
            check(f"in_midmap {row['id']}", id, "battle")
for name in ids["map"]:
    for difficulty in json.loads((world / "maps" / f"{name}.json").read_text())["difficulty"]:
        for enemy in difficulty["enemies"]:
            if not name.startswith("300_"):  # in the arena the rival's units stand there
                check(f"map {name}", enemy, "enemy")
        for thing in difficulty["objects"]:
            check(f"map {name}", thing, "map_object")

start = json.loads((world / "player" / "start.json").read_text())["records"]
owned = [(start["CardList"], "tid", "character"), (start["EquipList"], "tid", "equip"), (start["ItemList"], "itemId", "item")]
others = json.loads((world / "player" / "others.json").read_text())["others"]
owned += [({"list": other["units"]}, key, table) for other in others for key, table in (("tid", "character"), ("equipId", "equip"))]
for records, key, table in owned:
    for record in records["list"]:
        check("player", record[key], table)

for line in (world / "messages" / "messages.csv").read_text().split("\n"):
    if line and not line.startswith("#") and line.count(",") != 1:
        faults.append(f"messages: not one comma in: {line}")

print("\n".join(faults) or "All ids of the sample world point somewhere.")
sys.exit(bool(faults))
