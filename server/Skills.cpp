/*
 * Puts skills into the slots of a card and teaches it new ones. The three handlers all end in
 * equipSkills, which checks each skill against its slot and what the card has learned, writes it,
 * and then has checkPassives judge the card as a whole. learnSkill pays for the skill and records
 * it first, so it can be equipped in the same request.
 */
#include "Operation.h"
#include <set>

namespace {

// Where the client's slots lie on a card, and which type of skill belongs there.
struct Slot {
    const char* name;
    int64_t type;
};

// Slots 4 to 6 are the passive ones. There is no slot 3, and it is refused like any other unknown
// number.
const Slot& slotOf(const std::string& number) {
    constexpr int64_t attack = 1, support = 2, passive = 3;
    static const std::map<std::string, Slot> slots{{"1", {"attackSkill", attack}},
        {"2", {"supportSkill", support}}, {"4", {"passive1", passive}}, {"5", {"passive2", passive}},
        {"6", {"passive3", passive}}};
    auto slot = slots.find(number);
    return slot == slots.end() ? throw Refusal{failed} : slot->second;
}

// A passive skill, or another one of its group, stands in one slot only.
void checkPassives(Call& call, const Json& card) {
    // Holds skill ids and groups together. The prefix keeps group 7 from being taken for skill 7.
    std::set<std::string> used;
    for (auto slot : {"passive1", "passive2", "passive3"}) {
        const std::string id = card[slot].text(), group = call.world.row("skill", id)["skillGroup"].text();
        // An empty id or "0" is a free slot, and several slots may be free at once.
        if (id.empty() || id == "0") continue;
        if (!used.insert(id).second) throw Refusal{failed};
        if (!group.empty() && group != "0" && !used.insert("group " + group).second) throw Refusal{failed};
    }
}

void equipSkills(Call& call, Json& card, const Json& skills) {
    for (auto& [number, skill] : skills.members()) {
        const Slot& slot = slotOf(number);
        const bool fits = call.player.find("CardSkillList", {{"cardId", card["id"]}, {"skillId", skill}}) &&
                          call.world.row("skill", skill.text())["type"].number() == slot.type;
        // "0" passes without being learned or having a type, because it empties the slot.
        if (!fits && skill.text() != "0") throw Refusal{failed};
        card[slot.name] = skill;
    }
    // Comes after all the writes, so two passive skills can change places in one request. Checked
    // after each write, the moment when both slots hold the same skill would be refused.
    checkPassives(call, card);
}

void changeSkill(Call& call) {
    constexpr int64_t passive = 3;
    Json skills;
    // Types 1 and 2 have the same number as their slot, while type 3 goes to slot 4. This request
    // therefore reaches only the first passive slot; changeSkills can reach the others.
    skills[std::to_string(call.number("skillType") == passive ? 4 : call.number("skillType"))] =
        call.asked["skillId"];
    equipSkills(call, call.player.card(call.text("cardId")), skills);
}

void changeSkills(Call& call) {
    equipSkills(call, call.player.card(call.text("cardId")), call.asked["skillIds"]);
}

void learnSkill(Call& call) {
    Json& card = call.player.card(call.text("cardId"));
    auto& unit = call.unitOf(card);
    std::string skill = call.text("skillId");
    // A skill the card already knows is refused before anything is paid.
    if (call.player.find("CardSkillList", {{"cardId", card["id"]}, {"skillId", skill}}))
        throw Refusal{failed};
    for (const Json& row : call.world.rows("characterSkill", "id", unit["cId2"].text())) {
        if (row["skillId"].text() != skill) continue;
        // The first row of the skill decides. A card below its rarity or level is refused without
        // a look at later rows.
        if (unit["rarity"].number() < row["rarity"].number() ||
            call.world.unitLevel(unit, card["exp"].number()) < row["lv"].number())
            throw Refusal{failed};
        call.player.pay(Kind::od, "", row["money"].number(), failed);
        call.player.payMaterials(row, 1, failed, Kind::item);
        // Has to come before equipSkills, which refuses a skill that is not yet in CardSkillList.
        call.player.record("CardSkillList",
            {{"userId", call.player.account["userId"].text()}, {"cardId", card["id"]}, {"skillId", skill}});
        equipSkills(call, card, call.asked["equipSkillIds"]);
        return;
    }
    // Reached when no row of this character teaches the skill.
    throw Refusal{failed};
}

} // namespace

const std::vector<Operation> skillOperations = {
    {"Deck/ChangeSkill", {"cardId", "skillId", "skillType#"}, {"CardList"}, changeSkill},
    {"Deck/ChangeSkillAtOnce", {"cardId", "skillIds{}"}, {"CardList"}, changeSkills},
    {"Deck/MasterSkill", {"cardId", "skillId", "equipSkillIds{}"}, {"CardList"}, learnSkill, paid},
};
