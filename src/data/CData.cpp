/*
 * Owns the master tables and controls how they are filled, requested and dropped. A reply's tables
 * pass through loadFirstDataFromServer, one a frame, into loadTable, which finds the loader for
 * the key and lets it fill the store. The Load methods ask the network for groups of tables that
 * aren't part of every reply, and isLoadedTemplateData tells which are there. A reset keeps the
 * old tables alive for one more round, because screens may still hold their rows. The rest are
 * fixed names, filter groups and a list read on first use.
 */
#include "data/CData.h"

#include "data/MasterTables.h"
#include "data/TableLoader.h"
#include "engine/App.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/OnlyOne.h"
#include "engine/file/Preferences.h"
#include "engine/file/Resources.h"
#include "engine/file/Settings.h"
#include "net/CNetwork.h"
#include "toolkit/Log.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>

CData::CData() : tables_(std::make_unique<MasterTables>()) {}
// Stands here because the header only declares MasterTables, and unique_ptr needs the full type to
// delete it.
CData::~CData() = default;

CData* CData::I() {
    return engine::OnlyOne<CData>::get();
}

void CData::created() {
    // Read before the store is claimed, so whoever gets it through I() already sees the setting.
    // Without a saved preference the server is used.
    USE_SERVER = engine::Preferences::getInt("USE_SERVER", 1) == 1;
    engine::OnlyOne<CData>::claim(*this);
}

// --- loading ---

engine::Routine CData::loadFirstDataFromServer(Vel::DataRef tables, engine::Callback<void()> done) {
    if (tables) {
        const engine::App::Hurry hurry;
        const Vel::ReadingManyTexts many;
        // The loaders' order decides, not the reply's. Tables that the reply lacks are skipped
        // without costing a frame and stay as they are.
        for (const TableLoader& table : TableLoader::all()) {
            const Vel::Value* value = tables->find(table.key);
            if (!value) continue;
            // An empty string also goes this way and brings the shipped table, whereas another
            // kind of value without text leaves the old one.
            if (const auto* text = value->as<std::string>()) // megabytes, better not copied
                loadTable(table.key, *text);
            else if (const std::string plain = value->text(); !plain.empty())
                loadTable(table.key, plain);
            else
                Vel::C::LOG_E(std::string(table.key) + ": the table is no text, so the old one stays");
            co_await engine::nextFrame();
        }
    }
    // Also reached without any tables, so a waiting caller always goes on.
    done();
}

void CData::loadTable(std::string_view key, std::string_view text) {
    const TableLoader* table = TableLoader::find(key);
    if (!table) return;
    // Declared out here because `text` becomes a view into it and is still read by the loader
    // below.
    std::optional<std::string> shipped;
    if (text.empty() && !table->shipped.empty()) {
        shipped = engine::Resources::text("on_server/" + std::string(table->shipped));
        // Without the shipped text the table loaded earlier stays.
        if (!shipped) return;
        text = *shipped;
    }
    engine::guarded(key, [&] { table->load(*tables_, *table, text); });
}

void CData::resetAllDataInTitle() {
    tables_->retired.clear(); // whoever held these rows is gone by now
    // The old tables move as a whole into a shared holder, and only their LastingTables part moves
    // on into the fresh ones.
    const auto old = std::make_shared<MasterTables>(std::move(*tables_));
    *tables_ = MasterTables{std::move<LastingTables&>(*old)};
    // Must follow the assignment: the retired list belongs to the object that was just replaced,
    // so an entry made earlier would be lost. The old rows then live until the next reset.
    tables_->retire(old);
}

// --- tables on demand ---

bool CData::isLoadedTemplateData(std::string_view key) const {
    // A new table on demand needs an entry here, under the key that its request uses, or it would
    // count as not loaded for good.
    const std::pair<std::string_view, bool> onDemand[] = {
        {"character_home_voice", bool(tables_->m_CharacterHomeVoiceList)},
        {"skill", bool(tables_->m_SkillData)},
        {"skill_radius", bool(tables_->m_SkillRadius)},
        {"mystery_mastery", bool(tables_->m_MysteryMastery)},
        {"characterSkill", bool(tables_->m_characterSkill)},
        {"characterEvolution", bool(tables_->m_characterEvolution)},
        {"equipEvolution", bool(tables_->m_EquipEvolutionList)},
        {"buf", bool(tables_->m_Buf)},
        {"skill_condition", bool(tables_->m_SkillCondition)},
        {"shop", bool(tables_->m_shopList)},
        {"shopItemList", bool(tables_->m_shopItemList)},
        {"item_get", bool(tables_->m_itemGet)},
    };
    // Key and flag must both match, so an unknown key and a table not yet loaded give the same
    // false.
    return std::ranges::count(onDemand, std::pair(key, true)) > 0;
}

namespace {

// Takes table keys, each followed by the name by which the server knows the table.
void request(const std::vector<std::string>& tables, const engine::Callback<void()>& done) {
    if (CNetwork* network = CNetwork::I())
        network->GetSelectTemplateData(done, tables);
    else
        done();
}

} // namespace

void CData::LoadCharacterHomeVoice(engine::Callback<void()> done) {
    request({"character_home_voice", "CharacterHomeVoice"}, done);
}
void CData::LoadSkillData(engine::Callback<void()> done) {
    // Four tables in one request, so the callback comes once for all of them.
    request(
        {"skill", "Skill", "skill_radius", "SkillRadius", "buf", "Buf", "skill_condition", "SkillCondition"},
        done);
}
void CData::LoadCharacterSkillData(engine::Callback<void()> done) {
    request({"characterSkill", "CharacterSkill"}, done);
}
void CData::LoadCharacterEvolution(engine::Callback<void()> done) {
    request({"characterEvolution", "CharacterEvolution"}, done);
}
void CData::LoadEquipEvolution(engine::Callback<void()> done) {
    request({"equipEvolution", "EquipEvolution"}, done);
}
void CData::LoadShop(engine::Callback<void()> done) {
    request({"shop", "Shop", "shopItemList", "ShopItem"}, done);
}
void CData::LoadItemGet(engine::Callback<void()> done) {
    request({"item_get", "ItemGet"}, done);
}

// --- fixed values ---

const std::string& CData::STORE_URL() {
    return engine::Settings::text("storeUrl");
}
const std::string& CData::OFFICIAL_ACCOUNT_URL() {
    return engine::Settings::text("officialAccountUrl");
}

// Several types share a name, so a name can't be turned back into its type.
const Vel::OrderedMap<SKILL_TYPE, std::string> CData::SKILL_TYPE_NAME{
    {SKILL_TYPE::ATTACK, "アタックスキル"},
    {SKILL_TYPE::SUPPORT, "サポートスキル"},
    {SKILL_TYPE::PASSIVE, "パッシブスキル"},
    {SKILL_TYPE::STATUS, "ステータススキル"},
    {SKILL_TYPE::MYSTERY, "奥義"},
    {SKILL_TYPE::SAPPORT_MYSTERY, "奥義"},
    {SKILL_TYPE::ALL_MYSTERY, "全体奥義"},
    {SKILL_TYPE::SAPPORT_ALL_MYSTERY, "全体奥義"},
};

namespace {
// All bits from one to another.
template <class Bit>
std::vector<Bit> bits(Bit first, Bit last) {
    std::vector<Bit> all;
    // Both ends must be single bits: 4 to 32 gives 4, 8, 16 and 32. Zero as the first would loop
    // forever, and the last must lie below 2^30, or the doubling after it overflows.
    for (int bit = int(first); bit <= int(last); bit *= 2) all.push_back(Bit(bit));
    return all;
}

} // namespace

// Each range follows the enum's bit order, so a type added between two ends joins that group by
// itself.
const FilterGroups<CARD_FILTER_CATEGORY, CARD_FILTER_TYPE> CData::CARD_FILTER{
    {CARD_FILTER_CATEGORY::RARITY, bits(CARD_FILTER_TYPE::N, CARD_FILTER_TYPE::SSR)},
    {CARD_FILTER_CATEGORY::STAR, bits(CARD_FILTER_TYPE::STAR2, CARD_FILTER_TYPE::STAR7)},
    {CARD_FILTER_CATEGORY::ELEMENT, bits(CARD_FILTER_TYPE::FIRE, CARD_FILTER_TYPE::DARK)},
    {CARD_FILTER_CATEGORY::MOVE, bits(CARD_FILTER_TYPE::WALK, CARD_FILTER_TYPE::FLY)},
    {CARD_FILTER_CATEGORY::WEAPON, bits(CARD_FILTER_TYPE::SWORD, CARD_FILTER_TYPE::WAND)},
};
// Unlike the card groups, the stars start at 1 here.
const FilterGroups<EQUIP_FILTER_CATEGORY, EQUIP_FILTER_TYPE> CData::EQUIP_FILTER{
    {EQUIP_FILTER_CATEGORY::RARITY, bits(EQUIP_FILTER_TYPE::N, EQUIP_FILTER_TYPE::SSR)},
    {EQUIP_FILTER_CATEGORY::STAR, bits(EQUIP_FILTER_TYPE::STAR1, EQUIP_FILTER_TYPE::STAR7)},
    {EQUIP_FILTER_CATEGORY::WEAPON, bits(EQUIP_FILTER_TYPE::SWORD, EQUIP_FILTER_TYPE::WAND)},
    {EQUIP_FILTER_CATEGORY::ETC, bits(EQUIP_FILTER_TYPE::EXCLUSIVE, EQUIP_FILTER_TYPE::NOEFFECT)},
};

const Vel::OrderedMap<std::string, std::string>& CData::getAttributionList() {
    if (!tables_->m_AttributionList) {
        // Filled before reading, so a missing file, read as "{}", gives an empty list that later
        // calls return without trying again.
        tables_->m_AttributionList.emplace();
        const auto tokens = engine::Json::parse(engine::Resources::text("attribution.json").value_or("{}"));
        for (const auto& [id, token] : tokens.members()) tables_->m_AttributionList->add(id, token.asText());
    }
    return *tables_->m_AttributionList;
}
