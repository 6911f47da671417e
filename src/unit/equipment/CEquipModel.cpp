/*
 * Shows one piece and sends its level-ups, evolutions and lock changes to the server. Choosing a
 * piece ends in show(), which sets m_equip, copies it to beforeEquip and redraws. Requests are
 * wrapped in answered(), which fetches the piece again from the save before the answer is handled.
 * Levels are bought on the local record first and sent as one sum afterwards.
 */
#include "unit/equipment/CEquipModel.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Skill.h"
#include "data/TableTexts.h"
#include "engine/ui/Button.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/effects/CAudio.h"
#include "shell/lists/RarityStar.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "unit/equipment/CEquipEvolutionPopup.h"
#include "unit/growth/CReinforceResult.h"
#include "unit/growth/StatusPage.h"

namespace {

// How many pieces there are, of how many that the player can keep.
std::string countPieces(const ListItems& all) {
    return std::to_string(all.size()) + "/" + std::to_string(CSave::I()->GetMaxEquipFrameNum());
}

// The remembered piece may be gone from the save; then the first of the list stands in, and with
// no equipment at all the result is null.
CEquipModel::Piece lastShownPiece() {
    if (const auto last = CSave::I()->getEquipData(CSave::I()->GetLastSelectedEquipId())) return last;
    const ListItems all = ownEquipment("");
    return all.empty() ? nullptr : all.front().as<CSaveEquip>();
}

void tellOfEquipment(const char* title, const std::string& message) {
    notice(CMSG::T(title), message);
}

} // namespace

void CEquipModel::start() {
    CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::EQUIP_REINFORCE, false);
}

void CEquipModel::SetEquip(Piece equip, bool showsList, engine::Callback<void()> endLoad) {
    show(equip ? std::move(equip) : lastShownPiece());
    EquipSelect->object().setActive(showsList);
    if (showsList) showList();
    // With no equipment at all there is nothing to show, and endLoad is not called.
    if (m_equip) endLoad();
}

// --- what it shows ---

void CEquipModel::show(Piece piece) {
    m_equip = std::move(piece);
    // A clone is needed because buyLevel() changes m_equip in place; a second pointer to the same
    // record would show no difference afterwards.
    beforeEquip = m_equip ? m_equip->GetClone() : nullptr;
    COverlayManager::I()->SetSelected(m_equip);
    setStatus();
    showButtons();
    object().get<HoldToBuy>()->showBalance();
}

void CEquipModel::setStatus() {
    const CData& data = *CData::I();
    const auto row = data.getEquipDataWithStatus(m_equip.get());
    // An empty row stands in when there is no piece or the tables don't know it, so the code below
    // can read its fields. What must not come from it, the name and the pictures, is chosen by row
    // instead.
    const CTEquip equip = row.value_or(CTEquip{});
    parts::write(object(), "ribbon/name", row ? equip.name : "--");
    parts::setPicture(
        object(), "ribbon/Rare", row ? CResource::I()->getRaritySprite(equip.Rarity2()) : nullptr);
    // Cleared in both cases, or the stars of the piece shown before would remain.
    object().find("ribbon/RareStar")->destroyChildren();
    if (row) RarityStar::placeIn(*object().find("ribbon/RareStar")).SetRarity(&equip);
    parts::setPicture(*EquipImage, "equip", row ? CResource::I()->getEquipSprite(equip.id) : nullptr);

    const int maxLevel = m_equip ? data.getEquipMaxLevel(m_equip.get()) : 0;
    showStatus(*Status,
        {data.getEquipLevel(m_equip.get()), maxLevel, data.getEquipNeedExpNextLevel(m_equip.get()),
            data.getEquipExpProgress(m_equip.get())},
        equip, STATUS_GAUGE_MAX_WIDTH);
    parts::write(*Status, "desc", withLineBreaks(equip.desc));
    showSkill(equip.skill);
}

void CEquipModel::showSkill(const std::string& id) {
    const CTSkillData* const skill = CData::I()->getSkillData(id);
    parts::show(*Status, "Skill", skill);
    parts::show(*Status, "NoSkill", !skill);
    if (!skill) return;
    parts::setPicture(*Status, "Skill/icon", CResource::I()->getSkillIcon(skill, CResource::normal));
    parts::write(*Status, "Skill/name", skill->name);
    parts::write(*Status, "Skill/desc", withLineBreaks(skill->desc));
}

void CEquipModel::showButtons() {
    const bool canEvolve = m_equip && CData::I()->IsEvolutionableEquip(m_equip->tid);
    Actions->find("Reinforce")->get<engine::Button>()->setInteractable(m_equip != nullptr);
    Actions->find("Evolution")->get<engine::Button>()->setInteractable(canEvolve);
    LockButton->get<engine::Button>()->setInteractable(m_equip != nullptr);
    parts::show(*LockButton, "on", m_equip && m_equip->locked);
}

// --- the list ---

void CEquipModel::showList() {
    // The owner is the one whose ShowEquipDetail() answers when a row is held.
    COverlayManager::I()->SetListOwner(this);
    EquipSelect->show({Listed::EQUIPMENT, EquipNodeTemplate, ownEquipment, countPieces, {}},
        then([this](const ListItem& item) { SelectEquip(item.as<CSaveEquip>()); }));
}

void CEquipModel::SelectEquip(const Piece& piece) {
    if (!piece) return;
    // lastShownPiece() reads this id when the screen is next opened without a piece.
    CSave::I()->SetLastSelectedEquipId(piece->id);
    show(piece);
    // Comes after show(), which has told the overlay of the new selection.
    EquipSelect->refresh();
}

// --- answers ---

template <class Call>
auto CEquipModel::answered(Call call) {
    // The screen may be gone when the answer arrives, so isAlive() is asked before any member is
    // touched. The piece is taken anew whatever the result, and before the call, which therefore
    // sees the fresh record. The return type is deduced, so this definition has to stand above the
    // functions that use it.
    return underLoading(then([this, call](int result) {
        if (!isAlive()) return;
        takeAnew();
        call(result);
    }));
}

void CEquipModel::takeAnew() {
    // Without one, the player can still look at the pieces of the list.
    if (const Piece fresh = m_equip ? CSave::I()->getEquipData(m_equip->id) : nullptr) m_equip = fresh;
    COverlayManager::I()->UpdateHomeHeader();
    EquipSelect->fillAnew();
}

// --- levels ---

std::optional<IHeldGrowth::Growth> CEquipModel::growth() const {
    const CData& data = *CData::I();
    if (!m_equip || !data.getEquipData(m_equip->tid)) return {};
    // The last value tells whether experience has been bought since startExp: 1500 against 1000
    // gives true, equal numbers give false.
    return Growth{data.getEquipLevel(m_equip.get()), data.getEquipMaxLevel(m_equip.get()),
        data.getEquipExpProgress(m_equip.get()), data.getEquipNeedExpNextLevel(m_equip.get()),
        CSave::I()->getMoney(), m_equip->exp != m_equip->startExp};
}

// Money turns into experience one to one: a price of 300 adds 300 and takes 300. Both change only
// the local records; sendGrowth() reports the sum.
void CEquipModel::buyLevel(int price) {
    m_equip->addExp(price);
    CSave::I()->useMoney(price);
    COverlayManager::I()->UpdateHeaderMoney(true);
}

void CEquipModel::playLevelSound() {
    CAudio::I()->playSE(Audio::SE::HISSATSU);
}

void CEquipModel::sendGrowth() {
    // Only the gain is sent: with startExp at 1000, two purchases of 250 send 500.
    CNetwork::I()->ReinforceEquip(m_equip->id, m_equip->exp - m_equip->startExp,
        answered([this](int result) { tellReinforced(result); }));
}

void CEquipModel::tellReinforced(int result) {
    const CData& data = *CData::I();
    // beforeEquip still dates from the last show(), while m_equip is already the record that
    // takeAnew() fetched.
    const bool isHigher = data.getEquipLevel(m_equip.get()) > data.getEquipLevel(beforeEquip.get());
    if (result == NET_OK && isHigher)
        return GetReinforceReusltObject()->get<CReinforceResult>()->ShowLevelUp(
            *beforeEquip, *m_equip, then([this] {
                // Drawing waits until the result is closed; show() also makes the new beforeEquip
                // for the next comparison.
                if (isAlive()) show(m_equip);
            }));
    tellOfEquipment("EQUIP_REINFORCE_TITLE",
        CMSG::T(result == NET_OK ? "EQUIP_REINFORCE_SUCCESS" : "EQUIP_REINFORCE_FAIL"));
    // Runs after a failure too, so the screen goes back to what the save holds.
    show(m_equip);
}

// --- evolution ---

void CEquipModel::ShowEvolutionDialog() {
    auto& popup = *GetEquipEvolutionPopup()->get<CEquipEvolutionPopup>();
    // The popup is filled before it appears, and kept in evolutionPop because it stays open behind
    // the question and the request.
    popup.SetInformation(
        m_equip, then([this](const std::vector<std::string>& materials) { Evolution(materials); }));
    popup.appear();
    evolutionPop = &popup;
}

void CEquipModel::Evolution(const std::vector<std::string>& materials) {
    const CTEquip* const equip = CData::I()->getEquipData(m_equip->tid);
    if (!equip) return;
    // The ids are copied into the callback, as the reference may not outlive this call while the
    // player is still deciding.
    confirm(CMSG::T("EQUIP_EVOLUTION_TITLE"), CMSG::T("EQUIP_EVOLUTION_MESSAGE", equip->name),
        then([this, materials] {
            CNetwork::I()->EvolutionEquip(
                m_equip->id, materials, answered([this](int result) { tellEvolution(result); }));
        }));
}

void CEquipModel::tellEvolution(int result) {
    tellOfEquipment(
        "EQUIP_EVOLUTION_TITLE", result == NET_OK ? "武器進化に成功しました" : "武器進化に失敗しました");
    show(m_equip);
    // Closes after a failure as well; the check covers a popup that is already gone.
    if (evolutionPop) evolutionPop->close();
}

// --- its other buttons ---

void CEquipModel::Lock() {
    if (!m_equip) return;
    // The flag isn't flipped here: the button follows the record fetched after the answer, so a
    // refused change leaves it as it was.
    CNetwork::I()->ChangeEquipLock(m_equip->id, !m_equip->locked, answered([this](int) { show(m_equip); }));
}

void CEquipModel::showDetail() {
    if (m_equip) ShowEquipDetail(m_equip);
}

// The piece held in the list may be another than the one on the screen. On return m_equip is
// fetched and drawn again, and the selection stays.
void CEquipModel::ShowEquipDetail(const Piece& piece) {
    // It can be locked there too.
    CSceneManager::I()->showEquipDetailDialog(piece->tid, piece->id, then([this] {
        if (!isAlive()) return;
        takeAnew();
        show(m_equip);
    }));
}

void CEquipModel::pushToShop() {
    CSceneManager::I()->GlobalAction(GLOBAL_ACTION::SHOP, "");
}
