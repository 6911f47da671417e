"""Finds ids in the sample world that point nowhere, rows that a unit lacks, dates that don't agree, and names of pictures,
figures and sounds that nobody made."""
import collections
import json
import pathlib
import re
import sys

import check_battles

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
maps = {file.stem: json.loads(file.read_text()) for file in (world / "maps").glob("*.json")}
ids["map"] = set(maps)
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
scratchInfo itemId drawn
reward iconId drawn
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

# what the player's units need, each of them or once for its family
units, families = ({row[key] for row in tables["character"] if row["display"]} for key in ("id", "cId2"))
for place, needed, found in (
    ("character_image", units, ids["character_image"]),
    ("characterEvolution", units, {row[end] for row in tables["characterEvolution"] for end in ("id", "afterEvoId")}),
    ("characterSkill", families, ids["characterSkill"]),
    ("character_home_voice", families, ids["character_home_voice"]),
    ("src/story/EmotionEffects.cpp", families, set(re.findall(r'"(\d+)"', (world.parent / "src/story/EmotionEffects.cpp").read_text()))),
):
    faults += [f"{place}: there is no row for {id}" for id in sorted(needed - found)]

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
for name, plan in maps.items():
    for difficulty in plan["difficulty"]:
        for enemy in difficulty["enemies"]:
            if not name.startswith("300_"):  # in the arena the rival's units stand there
                check(f"map {name}", enemy, "enemy")
        for thing in difficulty["objects"]:
            check(f"map {name}", thing, "map_object")
faults += check_battles.faults(tables, maps)

# rows that the game asks for by name
for table, names in {
    "ai_move": "100000", "ai_type": "100000", "shop": "1000 1010", "winlose_condition": "100000 120000 500000 110004 110005 110006 110007 110008 110009 110010",
    "gameParams": "HEAL_GEM_NUM TUTORIAL_FIXED_DAMAGE TUTORIAL_GUEST_ID TUTORIAL_GUEST_EXP", "item": "700400", "map": "050_010_010_010 050_010_010_020",
    "story": "t1 t2 t3 t_b_1_1 t_b_1_2 t_b_1_3 t_b_1_4 t_b_1_5 t_b_1_6 t_b_2_1 t_b_2_2 t_b_2_3 t_b_2_4 t_b_2_5 t_d_1 t_d_2 t_d_3 t_g_1 t_g_2 t_g_r",
}.items():
    for name in names.split():
        check("the game", name, table)

others = json.loads((world / "player" / "others.json").read_text())
owned = [(other["units"], key, table) for other in others["others"] for key, table in (("tid", "character"), ("equipId", "equip"))]
weapons = {row["id"]: row["weapon"] for row in tables["character"]} | {row["id"]: row["type"] for row in tables["equip"]}
for beginning in ("start", "newcomer"):
    records = json.loads((world / "player" / f"{beginning}.json").read_text())["records"]
    owned += [(records[key]["list"], column, table) for key, column, table in (("CardList", "tid", "character"), ("EquipList", "tid", "equip"), ("ItemList", "itemId", "item"))]
    cards, arms = ({record["id"]: weapons.get(record["tid"]) for record in records[key]["list"]} for key in ("CardList", "EquipList"))
    for deck in records["Deck"]["decks"]:
        for card, piece in zip(deck["cardIds"], deck["equipIds"]):
            if (card != "0" and card not in cards) or (piece != "0" and arms.get(piece) != cards.get(card)):
                faults.append(f"player {beginning}: deck {deck['name']} gives {piece} to {card}")
for records, key, table in owned:
    for record in records:
        check("player", record[key], table)
ids["other"] = {str(other["friendId"]) for other in others["others"]}
for attack in others["attacks"]:
    check("attack", attack["friendId"], "other")
    check("attack", attack["arenaId"], "arena")

# a draw's steps are counted from 0, and a page of a scratch sheet has a prize for each of its ten cells
steps, cells = collections.defaultdict(list), collections.Counter()
for row in tables["gachaData"]:
    steps[row["id"], row["type"]].append(row["sub"])
for row in tables["scratchInfo"]:
    cells[row["id"], row["page"]] += 1
faults += [f"gachaData {gacha} type {kind}: its steps are {found}" for (gacha, kind), found in steps.items() if found != list(range(len(found)))]
faults += [f"scratchInfo {sheet}: page {page} has {count} prizes" for (sheet, page), count in cells.items() if count != 10]

# what belongs together ends together
ends = {(table, id_of(row)): row.get("daysLeft") or row.get("limitedTime") or row.get("end") for table, rows in tables.items() for row in rows}
screens = {"EVENT": "events", "GACHA": "gachaInfo", "SHOP": "shop", "QUEST": "quest"}
together = [(("events", row["id"]), ("shop", row["shopId"])) for row in tables["events"]]
together += [(("banner", id_of(row)), (screens[row["action"]], row["param"])) for row in tables["banner"] if row["param"]]
together += [(("mission_category", row["categoryId"]), (screens[row["action"]], row["actionParam"])) for row in tables["mission"] if row["action"] in screens]
limited = {row["id"] for row in tables["item"] if row["isLimited"]}
together += [(("item", row["itemId"]), ("shop", row["id"])) for row in tables["shopItemList"] if row["itemId"] in limited]
events = {id_of(row): row["eventId"] for row in tables["midmap"] if row["eventId"]}
for quest in ids["quest"]:
    together += [(("events", event), ("quest", quest)) for midmap, event in events.items() if quest.startswith(midmap)]
    together += [(("campaign", row["id"]), ("quest", quest)) for row in tables["campaign"] for place in (row["param1"], row["param2"]) if place and quest.startswith(place)]
faults += [f"{' '.join(one)} and {' '.join(other)} don't end together" for one, other in together if ends[one] != ends.get(other)]

for line in (world / "messages" / "messages.csv").read_text().split("\n"):
    if line and not line.startswith("#") and line.count(",") != 1:
        faults.append(f"messages: not one comma in: {line}")

# --- pictures, figures and sounds ---------------------------------------------------------------------------------------

for folder in ("pictures", "sounds", "animations"):
    sys.path.insert(0, str(world / folder))
import catalogue
import motion
import pieces

made = {path for rows in (catalogue.pictures(), pieces.sounds()) for _, path, *_ in rows}
figures = {f"{bundle}/{asset}" for bundle, asset, *_ in motion.rows()}
moves = set(motion.people.CLIPS)
curves = set(re.findall(r'^    "(\w+)",$', (world.parent / "src/toolkit/Ease.cpp").read_text(), re.M))
shipped = {str(file.relative_to(world.parent / "resources/images").with_suffix("")) for file in (world.parent / "resources/images").glob("**/*.svg")}

# table, column, and the path that its texts stand in
assets = """
character resourceId images/character/*/body_01.png
character resourceId images/chara_sd/*.png
character resourceId images/chara_status/*.png
character cId images/chara_icon/*.png
enemy resourceId images/chara_sd/*.png
enemy resourceId images/chara_status/*.png
map_object resourceId images/chara_status/*.png
skill resourceId images/skill_icon/min/*.png
equip id images/equip_sd/*.png
equip id images/equip_icon/normal/*.png
item id images/item_icon/normal/*.png
gachaInfo id images/gacha/*/main.png
gachaInfo id images/gacha/*/merit_1.png
scratchInfo id images/scratch/*.png
functionalTutorial name images/tutorial/help/*.png
event_tutorial name images/tutorial/help/*.png
events id images/event/*/top.png
events id images/event/*/quest.png
events id images/event/*/quest_banner.png
events id images/event/*/home_banner.png
arena id images/quest_banner/*.png
banner image images/home/banner/*/*.png
quest banner images/quest_banner/*.png
midmap banner images/quest_banner/*.png
battle bg_image images/battle/map_tile/*.png
battle main_bgm sound/bgm/*
"""
for line in assets.strip().split("\n"):
    table, column, path = line.split()
    for row in tables[table]:
        value = id_of(row) if column == "id" else row.get(column)
        if value and path.replace("*", str(value)) not in made:
            faults.append(f"{table} {id_of(row)} {column}: there is no {path.replace('*', str(value))}")
for quest in (quest["id"] for row in tables["in_midmap"] for quest in json.loads(row["json"])["quests"]):
    if f"images/chapter_title/{quest}.png" not in made:
        faults.append(f"in_midmap: the icon of {quest} has no title")
for row in tables["arena"]:  # outside its time a ranking arena is shown grey
    if row["type"] == 2 and f"images/quest_banner/{row['id']}_g.png" not in made:
        faults.append(f"arena {row['id']}: there is no grey banner")
for row in tables["shop"]:
    if (banner := f"images/shop/{'limited' if row['limit'] else 'banner'}/{row['bannerId']}.png") not in made:
        faults.append(f"shop {row['id']}: there is no {banner}")
for row in tables["loginBonus"]:
    if f"effect/login_bonus/{row['resourceId']}/{row['resourceId']}" not in figures:
        faults.append(f"loginBonus {row['id']}: there is no stamp sheet {row['resourceId']}")
for table, speaker, voice in (("character_home_voice", "id", "voice"), ("events", "characterId", "voiceId")):
    for row in tables[table]:
        if f"sound/voice/{row[speaker][:8]}10/{row[voice]}.wav" not in made:
            faults.append(f"{table} {id_of(row)}: nobody spoke line {row[voice]}")
for row in tables["buf"]:
    if f"buff/{row['resourceId']}" not in shipped:
        faults.append(f"buf {row['id']}: there is no buff/{row['resourceId']}")
for row in tables["map_object"]:
    if f"chara/battle/{row['resourceId']}/{row['resourceId']}" not in figures:
        faults.append(f"map_object {row['id']}: there is no figure {row['resourceId']}")
for row in tables["skill"]:
    if row["type"] in (1, 2) and (row["desc"].count("$") > 1 or max(map(len, row["desc"].split("$"))) > 11):
        faults.append(f"skill {row['id']}: its text has to fit beside a fighter, in two lines of 11 letters")
for row in tables["skill_effect"]:
    for command in (each for each in json.loads(row["json"]).values() if isinstance(each, list) for each in each):
        name = command.get("name", "")
        known = {
            "effect": f"effect/battle/{name}/{command.get('type', name)}" in figures, "anime": name in moves, "se": f"sound/se/{name}.wav" in made,
            "voice": name in pieces.voices.CRIES, "cutin": name in ("normal", "ougi"),
        }
        if not known.get(command["command"], True) or command.get("ease", "linear") not in curves:
            faults.append(f"skill_effect {row['id']}: {command} names what does not exist")

for file in (*world.glob("pictures/*.py"), *world.glob("animations/*.py")):
    if file.stem not in ("catalogue", "motion") and re.search(r"\btable\(", file.read_text()):
        faults.append(f"{file.name} reads a table, so its picture would stay as it is when that changes: see pack.py")

# --- stories --------------------------------------------------------------------------------------------------------------

effects = set(re.findall(r'^    \{"(\w+)", CEffectManager::E_', "".join(file.read_text() for file in (world.parent / "src/story").glob("*.cpp")), re.M))
for file in (world / "scenarios").glob("*.json"):
    for node in json.loads(file.read_text())["nodes"]:
        value, value2 = node.get("value", ""), node.get("value2", "")
        asset = {
            "bg": f"images/scenario/bg/{value}.png", "image": value != "-1" and f"images/scenario/image/{value}.png", "vo": f"sound/voice/{file.stem}/{value}.mp3",
            "chara": value2 != "0" and f"images/character/{value2}/body_01.png", "face": f"images/character/{value2}/body_01.png", "music": value.endswith(".wav") and f"sound/bgm/{value}",
        }.get(node["command"])
        if asset and asset not in made:
            faults.append(f"story {file.stem}: there is no {asset}")
        if node["command"] == "chara" and value2 != "0":
            check(f"story {file.stem}", value2, "character_image")
        if node["command"] == "effect" and value2 not in effects:
            faults.append(f"story {file.stem}: there is no effect {value2}")

print("\n".join(faults) or "All ids of the sample world point somewhere.")
sys.exit(bool(faults))
