/*
 * Turns the names in rows into enum values and answers look-ups of scenarios, music, game
 * parameters and unlock conditions. A numeric parameter takes three steps: the enum becomes its
 * name, the name finds the row, and the text of the chosen column is parsed. Whatever is missing
 * on the way reads as zero, so callers cannot tell an absent parameter from a real 0.
 */
#include "data/Parameter.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "data/MasterTables.h"
#include "engine/Numbers.h"
#include "engine/file/Resources.h"

#include <stdexcept>

namespace {

// A name that this version does not know costs its row, not the table.
template <class Enum>
Enum named(const std::string& name) {
    if (const auto value = engine::enumValue<Enum>(name)) return *value;
    // Throws instead of returning a default, which would pass for the enumerator with value zero.
    throw std::invalid_argument("nothing is named " + name);
}

} // namespace

void CTFunctionRelease::afterRead() {
    ID = named<LIMITED_FUNCTION>(id);
}

void CTFunctionalTutorial::afterRead() {
    ID = named<FUNCTIONAL_TUTORIAL_FLAG>(id);
}

const CTScenario* CData::getScenarioMaster(std::string_view id) const {
    return tables_->m_scenarioList.find(id);
}
void CData::UpdateScenarioData(std::string text) {
    tables_->m_strScenarioDataBuffer = std::move(text);
}
void CData::sendRubyMessage(std::string text) {
    tables_->ScenarioRubyMessage = std::move(text);
}
const std::string& CData::getRubyMessage() const {
    return tables_->ScenarioRubyMessage;
}
void CData::sendSwitch(bool flag) {
    tables_->SendRubyMessageFlg = flag;
}
const CTBgm* CData::GetBgmData(std::string_view innerScreen) const {
    return tables_->m_BgmList.find(innerScreen);
}

std::string CData::getGameParameter(std::string_view id, GAME_PARAM_INDEX index) const {
    const CTGameParameter* row = tables_->m_gameParameter.find(id);
    if (row && index == GAME_PARAM_INDEX::VALUE1) return row->value1;
    if (row && index == GAME_PARAM_INDEX::VALUE2) return row->value2;
    if (row && index == GAME_PARAM_INDEX::VALUE3) return row->value3;
    // Reached for an unknown id, a table that is not loaded or an index beyond the three columns.
    // It is a parsable zero, but callers who want a name get this text too.
    return "0";
}

std::string CData::GetGameParameterString(GAME_PARAM_IDS id, GAME_PARAM_INDEX index) const {
    return getGameParameter(engine::enumName(id), index);
}

int CData::GetGameParameterInt(GAME_PARAM_IDS id, GAME_PARAM_INDEX index) const {
    // Text that is no number also gives 0.
    return engine::parseNumber<int>(GetGameParameterString(id, index)).value_or(0);
}

float CData::GetGameParameterFloat(GAME_PARAM_IDS id, GAME_PARAM_INDEX index) const {
    return engine::parseNumber<float>(GetGameParameterString(id, index)).value_or(0);
}

std::optional<int> luckPrice(int maxRarity) {
    using enum GAME_PARAM_IDS;
    // Ordered by rarity from 4, so rarity 6 takes index 2, LUCK_GROWTH_6. The bounds in the next
    // line must change together with this list.
    constexpr GAME_PARAM_IDS BY_RARITY[]{LUCK_GROWTH_4, LUCK_GROWTH_5, LUCK_GROWTH_6, LUCK_GROWTH_7};
    // Outside the range there is no price at all; inside it, a missing parameter gives a price of
    // 0 instead of none.
    if (maxRarity < 4 || maxRarity > 7) return {};
    return CData::I()->GetGameParameterInt(BY_RARITY[maxRarity - 4], GAME_PARAM_INDEX::VALUE1);
}

std::string CData::GetFunctionReleaseCondition(LIMITED_FUNCTION function) const {
    const CTFunctionRelease* row = tables_->m_FunctionReleaseList.find(function);
    if (!row) return "この機能は開放されていません";

    std::string battleLine, rankLine;
    // A null battle, by "0" or from the look-up, leaves its line out, as if only the rank counted.
    if (const CTBattleData* battle = row->battleId == "0" ? nullptr : getBattleData(row->battleId)) {
        // Every difficulty other than 1 and 2 takes the EXTRA label, 0 included.
        const GAME_PARAM_IDS label = row->battleDifficulty == 1   ? GAME_PARAM_IDS::QUEST_DIFFICULTY_NORMAL
                                     : row->battleDifficulty == 2 ? GAME_PARAM_IDS::QUEST_DIFFICULTY_HARD
                                                                  : GAME_PARAM_IDS::QUEST_DIFFICULTY_EXTRA;
        battleLine =
            battle->name + " [" + GetGameParameterString(label, GAME_PARAM_INDEX::VALUE1) + "] をクリア\r\n";
    }
    if (row->playerRank >= 1) rankLine = "プレイヤーランク" + std::to_string(row->playerRank) + "以上\r\n";

    // Empty text means that nothing is required, unlike the sentence above for a function without
    // a row.
    if (battleLine.empty() && rankLine.empty()) return "";
    const bool both = !battleLine.empty() && !rankLine.empty();
    // The word for "either" or "both" makes sense only with two lines. With a battle, rank 20 and
    // condition 1, the text ends in "プレイヤーランク20以上", a line break and "いずれか達成で開放されます".
    const char* how = !both ? "" : row->condition == 1 ? "いずれか" : "両方";
    return battleLine + rankLine + how + "達成で開放されます";
}

std::vector<std::string> CData::GetFunctionalTutorialImageNames(FUNCTIONAL_TUTORIAL_FLAG feature) const {
    std::vector<std::string> names;
    // A feature without pages finds an empty group, so the loop needs no check.
    for (const CTFunctionalTutorial* page : tables_->m_FunctionalTutorial.find(feature))
        names.push_back(page->name);
    return names;
}

std::string CData::getMsgCsv() {
    return engine::Resources::text("on_server/msg_utf8").value_or("");
}
