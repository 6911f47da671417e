#include "Operation.h"

namespace {

const char* slotName(int64_t number) {
    constexpr const char* slots[] = {
        "", "attackSkill", "supportSkill", "", "passive1", "passive2", "passive3"};
    return number >= 0 && number < 7 ? slots[number] : "";
}

void equipSkills(Call& call, Json& card, const Json& skills) {
    for (auto& [number, skill] : skills.members()) {
        std::string slot = slotName(Json(number).number());
        bool learned = call.player.find("CardSkillList", {{"cardId", card["id"]}, {"skillId", skill}});
        if (slot.empty() || (!learned && skill.text() != "0")) throw Refusal{failed};
        card[slot] = skill;
    }
}

void changeSkill(Call& call) {
    constexpr int64_t passive = 3;
    Json skills;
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
    if (call.player.find("CardSkillList", {{"cardId", card["id"]}, {"skillId", skill}}))
        throw Refusal{failed};
    for (auto row : call.world.rows("characterSkill", "id", unit["cId2"].text())) {
        if ((*row)["skillId"].text() != skill) continue;
        if (unit["rarity"].number() < (*row)["rarity"].number() ||
            call.world.unitLevel(unit, card["exp"].number()) < (*row)["lv"].number())
            throw Refusal{failed};
        call.player.pay(Kind::od, "", (*row)["money"].number(), failed);
        call.player.payMaterials(*row, 1, failed);
        call.player.record("CardSkillList",
            {{"userId", call.player.account["userId"].text()}, {"cardId", card["id"]}, {"skillId", skill}});
        equipSkills(call, card, call.asked["equipSkillIds"]);
        return;
    }
    throw Refusal{failed};
}

} // namespace

const std::vector<Operation> skillOperations = {
    {"Deck/ChangeSkill", {"cardId", "skillId", "skillType#"}, {"CardList"}, changeSkill},
    {"Deck/ChangeSkillAtOnce", {"cardId", "skillIds{}"}, {"CardList"}, changeSkills},
    {"Deck/MasterSkill", {"cardId", "skillId", "equipSkillIds{}"}, {"CardList"}, learnSkill, paid},
};
