"""Every picture of the content bundles: which bundle, which asset, and how it is drawn."""
import json
import pathlib

import cards
import cells
import fields
import icons
import scenery
import things
from arms import ink
from figures import PEOPLE
from interface import SIGNS, title
from signs import gem_icon
from svg import ELEMENTS, Sheet

WORLD = pathlib.Path(__file__).parents[1]


def table(name):
    """The rows of a master table."""
    return json.loads((WORLD / "tables" / f"{name}.json").read_text())[name]


def heroes():
    return {key: p for key, p in PEOPLE.items() if p.body == "human"}


def moods():
    """The pictures that stories show for a face: a person's id and the mood, as in 0000000010_happy."""
    stories = (json.loads(file.read_text())["nodes"] for file in (WORLD / "scenarios").glob("*.json"))
    return sorted({node["value2"] for nodes in stories for node in nodes if node["command"] == "face" and "_" in node["value2"]})


def on_sheet(draw, width, height):
    sheet = Sheet(width, height)
    draw(sheet)
    return sheet


BANNERS = {  # bundle: width, height, place, words, note, people, top of the place
    "images/quest_banner/1": (680, 150, scenery.home, "旅の物語", "大灯をともす旅", [("0000000010", "normal")], 480),
    "images/quest_banner/6": (680, 150, scenery.wood, "仲間の物語", "仲間の思い出をたどる", [("1412000110", "happy")], 560),
    "images/quest_banner/7": (680, 150, scenery.arena, "闘技場", "好敵手の影に挑む", [("2411000110", "normal")], 420),
    "images/quest_banner/100_010_010": (680, 150, scenery.BACKGROUNDS["home"], "消えた灯", "灯台岬", [("0000000010", "normal")], 480),
    "images/quest_banner/100_010_020": (680, 150, scenery.wood, "霧の森", "灯台岬", [("1412000110", "surprised")], 560),
    "images/quest_banner/100_010_030": (680, 150, scenery.cliff, "崖の見張り台", "灯台岬", [("2411000110", "angry")], 480),
    "images/quest_banner/200_010_010": (680, 150, scenery.event, "灯祭りの夜", "期間限定クエスト", [("1112000110", "happy")], 160),
    "images/quest_banner/400_010_010": (680, 150, scenery.equip, "火と水の灯芯", "日・月・木曜日のクエスト", [("1431000110", "happy")], 480),
    "images/quest_banner/400_010_020": (680, 150, scenery.equip, "木と光の灯芯", "日・火・金曜日のクエスト", [("1412000110", "happy")], 480),
    "images/quest_banner/400_010_030": (680, 150, scenery.equip, "闇の灯芯と磨き砂", "日・水・土曜日のクエスト", [("2411000110", "normal")], 480),
    "images/quest_banner/500_010_010": (680, 150, scenery.gacha, "流れ星の岸", "星がふる夜だけ", [("1311000110", "happy")], 460),
    "images/quest_banner/600_010_010": (680, 150, scenery.cliff, "門番の試し", "見張り台の腕だめし", [("2411000110", "angry")], 480),
    "images/quest_banner/600_010_020": (680, 150, scenery.cliff, "祠への道", "見張り台の腕だめし", [("1311000110", "angry")], 480),
    "images/quest_banner/700_010_010": (680, 150, scenery.home, "宝の小島", "木箱をさがそう", [("0000000010", "happy")], 480),
    "images/quest_banner/800_010_010": (680, 150, scenery.wood, "約束の木", "カエデの物語", [("1412000110", "sad")], 560),
    "images/quest_banner/800_010_020": (680, 150, scenery.home, "はじめの一灯", "リュカの物語", [("0000000010", "happy")], 560),
    "images/quest_banner/800_010_030": (680, 150, scenery.PLACES["100070"], "波の子守歌", "ミナモの物語", [("1431000110", "happy")], 560),
    "images/quest_banner/100_010": (680, 150, scenery.home, "灯台岬", "消えた大灯をともす旅", [("0000000010", "normal"), ("1431000110", "normal")], 480),
    "images/quest_banner/200_010": (680, 150, scenery.event, "灯祭り", "夜空に千の灯を", [("1112000110", "happy")], 100),
    "images/quest_banner/400_010": (680, 150, scenery.equip, "灯芯の修練場", "毎日ちがう灯芯が手に入る", [("2411000110", "normal")], 480),
    "images/quest_banner/600_010": (680, 150, scenery.cliff, "見張り台の腕だめし", "門番たちが待っている", [("2411000110", "normal")], 480),
    "images/quest_banner/100": (680, 150, scenery.arena, "影灯の闘技場", "いつでも挑戦できる", [("2411000110", "angry")], 420),
    "images/quest_banner/20180608_01": (680, 150, scenery.arena, "ランキング闘技場", "次の開催を待とう", [("1311000110", "normal")], 420),  # while there is none
    "images/quest_banner/200": (680, 150, scenery.arena, "星灯の杯", "ランキング開催中", [("1311000110", "happy"), ("2411000110", "normal")], 420),
    "images/shop/banner/1000": (680, 170, scenery.shop, "灯石の店", "きらめく灯のしずく", [("13000010", "happy")], 340),
    "images/shop/banner/1010": (680, 170, scenery.shop, "旅の道具屋", "旅じたくはこちらで", [("13000010", "happy")], 600),
    "images/shop/banner/1020": (680, 170, scenery.gacha, "星灯の泉", "つかれた足を休めよう", [("1431000110", "happy")], 560),
    "images/shop/banner/1030": (680, 170, scenery.equip, "武器棚の大工", "装備を置ける棚をふやす", [("13000010", "happy")], 500),
    "images/shop/banner/1040": (680, 170, scenery.arena, "闘技の交換所", "闘技の勲章と交換", [("2411000110", "happy")], 420),
    "images/shop/banner/1050": (680, 170, scenery.equip, "オルガの鍛冶場", "ゴールドで武器を", [("1223000110", "happy")], 500),
    "images/shop/banner/1060": (680, 170, scenery.gacha, "暁の市", "有償の灯石でめずらしい札を", [("1414000110", "happy")], 460),
    "images/shop/banner/2000": (680, 170, scenery.event, "灯祭りの交換所", "祭りの小灯と交換", [("1112000110", "happy")], 560),
    "images/shop/limited/1000": (680, 170, scenery.gacha, "はじめての灯", "期間限定パック", [("0000000010", "happy")], 500),
    "images/home/banner/1001": (680, 190, scenery.gacha, "宵灯りの召喚", "仲間と武器を呼びよせよう", [("1431000110", "normal")], 460),
    "images/home/banner/1002": (680, 190, scenery.event, "灯祭り", "夜空に千の灯を", [("1112000110", "happy"), ("0000000010", "happy")], 150),
    "images/home/banner/1003": (680, 190, scenery.shop, "旅の道具屋", "旅じたくはこちらで", [("13000010", "happy")], 600),
    "images/scratch/1002": (680, 170, scenery.event, "灯祭りスクラッチ", "大当たりは呼び灯の札2枚", [("1112000110", "happy")], 150),
    "images/scratch/1001": (680, 170, scenery.gacha, "宵灯りスクラッチ", "大当たりは灯石や武器", [("1112000110", "surprised")], 460),
}
SMALL_BANNERS = {
    "2001": (scenery.equip, "曜日クエスト", "2411000110", "happy", 480),
    "2002": (scenery.gacha, "流れ星の岸", "1311000110", "happy", 460),
}
CLOSED = {  # what the greyed banners say
    "images/quest_banner/200": "終了しました",
    "images/quest_banner/20180608_01": "いまは挑戦できません",  # also when the server could not be asked
}

GACHAS = {  # title, note, people from the middle outwards, merit
    "1001": ("宵灯りの召喚", "仲間と武器を呼びよせよう", ("1311000120", "1431000120", "1112000120"), "SR以上確定"),
    "1002": ("五つ灯の召喚", "1段目は半額！　4段目はSSR確定", ("1414000110", "1332000110", "1223000110"), "ステップアップ"),
    "1003": ("暁の召喚", "有償限定！　SSRの仲間が1人かならず", ("1431000110", "1311000110", "1414000110"), "SSR確定"),
    "1004": ("友灯の召喚", "フレンドポイントで素材や武器を", ("1251000110", "1341000110", "1112000110"), "毎日まわそう"),
    "1005": ("金灯の召喚", "金の呼び札に SSRの仲間が応える", ("1311000110", "1431000110", "1332000110"), "SSR確定"),
    "1006": ("灯祭りの召喚", "祭りの夜だけ！　3人に会いやすい", ("1112000110", "2514000110", "1332000110"), "SR以上確定"),
}
CHAPTERS = {
    "100_010_010": ("第1章", "消えた灯"), "100_010_020": ("第2章", "霧の森"), "100_010_030": ("第3章", "崖の見張り台"), "200_010_010": ("灯祭り", "灯祭りの夜"), "400_010_010": ("修練場", "火と水の灯芯"),
    "400_010_020": ("修練場", "木と光の灯芯"), "400_010_030": ("修練場", "闇の灯芯と磨き砂"), "500_010_010": ("星ふる夜", "流れ星の岸"), "600_010_010": ("腕だめし", "門番の試し"), "600_010_020": ("腕だめし", "祠への道"),
    "700_010_010": ("小島", "宝の小島"), "800_010_010": ("カエデ", "約束の木"), "800_010_020": ("リュカ", "はじめの一灯"),
    "800_010_030": ("ミナモ", "波の子守歌"),
}
MOMENTS = [  # pictures of the stories, by number from 1: place, people, its top, whether there is light
    (scenery.islands, [], 0), (scenery.BACKGROUNDS["home"], [("9005000010", 330, 0.62, "normal")], 380, False),
    (scenery.PLACES["100040"], [("0000000010", 210, 0.62, "surprised"), ("1431000110", 420, 0.62, "happy")], 620),
    (scenery.PLACES["100070"], [("1431000110", 320, 0.58, "sad")], 560),
    (scenery.cliff, [("9001000010", 500, 0.66, "normal"), ("2411000110", 230, 0.58, "angry")], 520),
    (scenery.event, [("1251000110", 190, 0.54, "happy"), ("1112000110", 440, 0.54, "happy")], 420),
    (scenery.wood, [("1412000110", 330, 0.56, "sad")], 640),
    (scenery.PLACES["100040"], [("9005000010", 320, 0.8, "normal")], 60, False),
    (scenery.PLACES["100080"], [("1311000110", 330, 0.5, "happy"), ("1112000110", 510, 0.5, "happy"), ("0000000010", 150, 0.54, "happy")], 560),
    (scenery.keepsake, [], 0),
]
EVENT = "2018071700"

HELP = {  # by page: title, sentences, speaker, sign
    "mission": ("ミッション", ("目標を達成すると報酬がもらえます", "今日だけ、今週だけの目標もあります", "まとめて受け取ることもできます"), "0000000010", "mission"),
    "daily_quest": ("曜日クエスト", ("曜日ごとにちがう素材が手に入ります", "挑戦できる回数は毎日もどります", "育てたい仲間に合わせて選びましょう"), "1412000110", "quest"),
    "charcter_quest": ("仲間の物語", ("仲間の思い出をたどるクエストです", "クリアするとその人の記憶がもらえます", "仲間の画面からも来られます"), "1431000110", "story"),
    "support_deck": ("サポート編成", ("フレンドに貸し出す仲間を選べます", "炎・水・木・全属性に1人ずつ登録できます", "よく育った仲間ほどよろこばれます"), "1311000110", "friend"),
    "reinforce": ("仲間の強化", ("オドを使って仲間のレベルを上げます", "長押しすると続けて上がります", "オドはバトルに勝つと集まります"), "0000000010", "equip"),
    "reinforce_2": ("強くなる道", ("レベルが上限になったら進化できます", "記憶を使うとラックや奥義も育ちます", "印がついたボタンはいま使えます"), "0000000010", "deck"),
    "skill": ("スキル", ("覚えたスキルをタップすると装備します", "もう一度タップすると外れます", "アタックとサポートは片方でも戦えます"), "1112000110", "story"),
    "skill_2": ("スキルの習得", ("まだのスキルは素材で覚えられます", "素材をタップすると入手先が出ます", "いつも働くパッシブは3つまで"), "1112000110", "gacha"),
    "mystery_reinforce": ("奥義強化", ("記憶や奥義の書で奥義が育ちます", "大成功すると経験値がふえます", "育つほど早く奥義が使えます"), "1112000110", "gacha"),
    "evolution": ("進化", ("上限まで育てた仲間は進化できます", "姿が変わり能力も大きくのびます", "必要な素材はクエストで集めましょう"), "1311000110", "deck"),
    "luck_reinforce": ("ラックアップ", ("記憶を使うとラックが上がります", "攻撃をよけやすく会心も出やすくなります", "進化しきった仲間が上げられます"), "1412000110", "present"),
    "equip_reinforce": ("装備強化", ("ゴールドで装備のレベルを上げます", "上限まで鍛えると進化できるものも", "大切な装備はロックしておきましょう"), "2411000110", "equip"),
    "fragment_get": ("仲間の記憶", ("記憶は仲間の思い出の結晶です", "集めるとその人を仲間にできます", "進化やラックや奥義にも使えます"), "1431000110", "gacha"),
    "unit_release": ("仲間にする", ("記憶が集まった人を迎えられます", "一覧の灰色の顔をタップしましょう", "いつでも好きなときに選べます"), "1431000110", "deck"),
    "shop": ("ショップ", ("灯石や道具を手に入れられます", "期間限定の品もならびます", "APの回復もここでできます"), "13000010", "shop"),
    "defence_deck": ("防衛編成", ("留守をまもる仲間を編成します", "闘技場でほかのプレイヤーと戦います", "地形に合う仲間を選びましょう"), "2411000110", "arena"),
    "ranking_defence_deck": ("杯の防衛編成", ("星灯の杯で使う防衛編成です", "期間中に守った結果は戦績で見られます", "いつもの編成とは別に組めます"), "2411000110", "arena"),
    "arena": ("闘技場", ("ほかのプレイヤーの編成に挑みます", "挑戦権は時間がたつともどります", "勝つとポイントが集まります"), "2411000110", "arena"),
    "arena_reward": ("闘技場の報酬", ("ポイントに応じて報酬がもらえます", "報酬はプレゼントに届きます", "勲章は闘技の交換所で使えます"), "1311000110", "present"),
    "ranking_reward": ("順位の報酬", ("期間の終わりの順位で決まります", "勝ちつづけるとポイントがふえます", "最後まであきらめずに挑みましょう"), "1311000110", "arena"),
    "scratch": ("スクラッチ", ("対象の召喚をするとけずれます", "好きなマスを2回タップしましょう", "のこり回数は画面の上に出ます"), "1112000110", "gacha"),
    "scratch_2": ("大当たり", ("大当たりが出るとカードが新しくなります", "枚数が進むと景品も変わります", "景品は報酬一覧で見られます"), "1112000110", "present"),
    "event_top": ("灯祭り", ("祭りのクエストで小灯を集めよう", "集めた小灯は交換所で使えます", "順位の報酬も見のがせません"), "1112000110", "notice"),
}


# What a slot of a deck shows in place of a unit or equipment.
SLOT_SIGNS = (
    ("remove", "外す", "M-26 -34L0 -10L26 -34L36 -24L12 2L36 28L26 38L0 14L-26 38L-36 28L-12 2L-36 -24Z"),
    ("select", "選ぶ", "M-9 -36L9 -36L9 -9L36 -9L36 9L9 9L9 36L-9 36L-9 9L-36 9L-36 -9L-9 -9Z"),
)


def pictures():
    """Rows of bundle, asset path and a function that draws its sheet."""

    def single(bundle, draw):
        return bundle, bundle + ".png", draw

    for name, draw in scenery.BACKGROUNDS.items():
        yield single(f"images/bg/{name}", lambda draw=draw: scenery.painted(draw))
    for name, draw in scenery.PLACES.items():
        yield single(f"images/scenario/bg/{name}", lambda draw=draw: scenery.painted(draw))

    for key, person in PEOPLE.items():
        yield single(f"images/chara_icon/{key}", lambda p=person: cards.person_icon(p))
        yield single(f"images/chara_status/{key}", lambda p=person: cards.status(p))
        yield single(f"images/chara_sd/{key}", lambda p=person: cells.body(p))
    for name, draw in things.THINGS.items():
        yield single(f"images/chara_status/{name}", lambda d=draw: things.status(d))
    for name, text, shape in SLOT_SIGNS:
        for kind in ("chara_icon", "equip_icon/min", "equip_icon/normal"):
            yield single(f"images/{kind}/{name}", lambda t=text, d=shape: cards.sign_icon(t, d))
    for key, person in PEOPLE.items():
        folder = f"images/character/{key}"
        yield folder, f"{folder}/body_01.png", lambda p=person: cards.standing(p)
        for i, mood in enumerate(cards.FACES if person.body == "human" else (), 1):
            yield folder, f"{folder}/face_0{i}.png", lambda p=person, mood=mood: cards.standing(p, mood)

    for picture in moods():
        key, _, mood = picture.partition("_")
        folder = f"images/character/{picture}"
        yield folder, f"{folder}/body_01.png", lambda p=PEOPLE[key]: cards.standing(p)
        for i in (1, 2):  # a picture with a single face would have it on its body
            yield folder, f"{folder}/face_0{i}.png", lambda p=PEOPLE[key], mood=mood: cards.standing(p, mood)

    for number in icons.BASES + icons.EQUIPMENT + ["0000000"]:
        for size, pixels in (("min", 64), ("normal", 116)):
            yield single(f"images/equip_icon/{size}/{number}", lambda n=number, px=pixels: icons.equip_icon(n, px))
        if number != "0000000":
            yield single(f"images/equip/{number}", lambda n=number: icons.equip_picture(n))
            yield single(f"images/equip_sd/{number}", lambda n=number: cells.weapon(n))

    items = dict(icons.ITEMS)
    rarities = {str(row["id"]): row["rarity2"].lower() for row in table("character")}
    items |= {key: (lambda s, p=p: cards.memory(s, p), rarities[key]) for key, p in heroes().items() if key.endswith("10") and len(key) == 10}
    rows = {str(row["id"]) for row in table("item")}
    for number in rows - items.keys():  # what has no drawing of its own yet
        items[number] = (icons.pack, "n")
    for number, (draw, rarity) in sorted(items.items()):
        for size, pixels in (("min", 64), ("normal", 116)):
            yield single(f"images/item_icon/{size}/{number}", lambda d=draw, r=rarity, px=pixels: icons.framed(d, r, px))
    for name, count in (("gem_s", 1), ("gem_m", 3), ("gem_l", 5)):
        draw = lambda c=count: icons.framed(lambda s: heap(s, c), ("r", "sr", "ssr")[c // 2])
        yield single(f"images/shop_icon/{name}", draw)
        yield f"images/shop/item/{name}", f"images/shop/item/{name}/icon.png", draw
    for name in (*icons.arms.KINDS, *icons.SKILLS):
        for size, pixels in (("min", 48), ("normal", 96)):
            yield single(f"images/skill_icon/{size}/{name}", lambda n=name, px=pixels: icons.plain(icons.skill(n), px))
    yield from plates()

    for bundle, (w, h, place, words, note, people, top) in BANNERS.items():
        path = f"{bundle}/{bundle.rsplit('/', 1)[1]}.png" if "home/banner" in bundle else bundle + ".png"
        yield bundle, path, lambda a=(w, h, place, words, note, people, top): cards.banner(*a)
        if closed := CLOSED.get(bundle, "まだ挑戦できません" if "quest_banner/400_010_0" in bundle else ""):
            yield single(bundle + "_g", lambda a=(w, h, place, words, note, people, top, closed): cards.banner(*a))
    for name, banner in SMALL_BANNERS.items():
        bundle = f"images/home/banner/{name}"
        yield bundle, f"{bundle}/{name}.png", lambda a=banner: cards.small_banner(*a)
    for quest, (number, words) in CHAPTERS.items():
        yield single(f"images/chapter_title/{quest}", lambda a=(number, words): cards.chapter(*a))
        _, _, place, _, _, people, top = BANNERS[f"images/quest_banner/{quest}"]
        yield single(f"images/quest_icon/{quest}", lambda a=(place, top): cards.medal(*a))
        yield single(f"images/quest/middle/{quest}", lambda a=(420, 190, place, words, number, people, top): cards.banner(*a))
    for number, moment in enumerate(MOMENTS, 1):
        yield single(f"images/scenario/image/{number}", lambda a=moment: cards.still(*a))
    yield single("images/title/notice", lambda: on_sheet(lambda s: title(s, "お知らせ"), 420, 92))
    yield single("images/battle/skill_cutin", cards.cut_in)
    yield single("images/midmap/100_010", lambda: on_sheet(cards.mid_map, 1100, 1600))
    yield single("images/midmap/200_010", lambda: on_sheet(lambda s: cards.mid_map(s, feast=True), 1100, 1600))
    for name in fields.GROUNDS:
        yield single(f"images/battle/map_tile/{name}", lambda n=name: fields.tiles(n))
        yield single(f"images/battle/map_effect/{name}", lambda n=name: fields.lights(n))

    for gacha, (words, note, people, merit) in GACHAS.items():
        folder = f"images/gacha/{gacha}"
        yield folder, f"{folder}/main.png", lambda a=(words, note, people): cards.gacha_main(*a)
        yield folder, f"{folder}/merit_1.png", lambda text=merit: cards.merit(text)
        yield folder, f"{folder}/scratch_icon.png", lambda: cards.merit("スクラッチ付")
    yield from event()
    for name, (words, lines, speaker, sign) in HELP.items():
        yield single(f"images/tutorial/help/{name}", lambda a=(words, lines, speaker), sign=sign: cards.page(*a, lambda s: ink(s, SIGNS[sign](s), 4)))


def heap(s, count):
    for i in range(count):
        with s.group(f"translate({(i - (count - 1) / 2) * 17:.0f} {abs(i - (count - 1) / 2) * 9 - 4:.0f}) scale({1.25 if count == 1 else 0.9})"):
            icons.small(gem_icon, 1)(s)


def plates():
    """The names of the skills, as the battle shows them."""
    for row in table("skill"):
        number, grand = row["id"], row["type"] >= 10
        if grand or row["type"] == 1:
            kind, look = ("special_skill_name", "dark") if grand else ("attack_skill_name", "fire")
            yield f"images/{kind}/{number}", f"images/{kind.upper()}/{number}.png", lambda n=row["name"], c=look: cards.words(n, 480, 80, ELEMENTS[c])


def event():
    folder, crew = f"images/event/{EVENT}", [("1112000110", "happy"), ("0000000010", "happy")]
    for name, (w, h, words, note) in {
        "top": (680, 260, "灯祭り", "ランキング開催中"), "quest": (680, 150, "灯祭りの夜", "祭りの小灯を集めよう"),
        "quest_banner": (680, 110, "灯祭りの夜", ""),
    }.items():
        yield folder, f"{folder}/{name}.png", lambda a=(w, h, scenery.event, words, note, crew, 150): cards.banner(*a)
        if name != "quest_banner":
            yield folder, f"{folder}/{name}_g.png", lambda a=(w, h, scenery.event, words, note, crew, 150): cards.banner(*a, closed="終了しました")
    for name, closed in (("home_banner", ""), ("home_banner_g", "終了しました")):
        yield folder, f"{folder}/{name}.png", lambda closed=closed: cards.small_banner(scenery.event, "灯祭り", *crew[0], 150, 224, closed)
    yield f"images/title/{EVENT}", f"images/title/{EVENT}.png", lambda: on_sheet(lambda s: title(s, "灯祭り"), 420, 92)
