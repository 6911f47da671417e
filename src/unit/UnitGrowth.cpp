// The steps of growth on the screen of a unit: each asks the player, then the server, and shows what came of
// it.
#include "data/CData.h"
#include "data/Item.h"
#include "data/Parameter.h"
#include "data/Skill.h"
#include "data/Unit.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/effects/CAudio.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "unit/CEvolutionPopup.h"
#include "unit/CMysteryMasterPopup.h"
#include "unit/CUnitModel.h"
#include "unit/CUnitReleaseDialog.h"
#include "unit/growth/CReinforceResult.h"

namespace {

// Played together with the cId2 of the unit, so one id gives each family its own voice.
constexpr const char *JOINED_VOICE = "101", *LUCK_VOICE = "115", *MYSTERY_VOICE = "116";

CReinforceResult& result() {
    return *GetReinforceReusltObject()->get<CReinforceResult>();
}

} // namespace

// --- answers ---

template <class Call>
auto CUnitModel::answered(Call call) {
    // Wraps the handler of every request here. The reply may come after the screen is gone, so
    // that is checked before any member is touched. The unit is taken anew first, on failure too,
    // so the handlers already read the fresh record in m_card. The first value is the outcome;
    // whatever else the request returns is passed on as it is.
    return underLoading(then([this, call](int outcome, auto... values) {
        if (!isAlive()) return;
        takeAnew(m_card);
        call(outcome, values...);
    }));
}

void CUnitModel::takeAnew(const Card& card) {
    if (!card) return;
    // If the save has no record under this id, m_card stays as it was, and the steps below still
    // run for it.
    if (const Card fresh = CSave::I()->getCardData(card->id)) m_card = fresh;
    CSave::I()->UpdateCardUpgradeStatusSingle(m_card.get());
    COverlayManager::I()->SetSelected(m_card);
    COverlayManager::I()->UpdateHomeHeader();
    UnitSelect->fillAnew();
}

// --- levels ---

std::optional<IHeldGrowth::Growth> CUnitModel::growth() const {
    if (!m_card) return {};
    const CData& data = *CData::I();
    // The last value says whether exp has moved away from startExp, as it does once buyLevel has
    // added some.
    return Growth{m_card->level, m_card->maxLevel, data.getCharacterExpProgress(m_card.get()),
        data.getNeedExpNextLevel(m_card.get()), CSave::I()->getOd(), m_card->exp != m_card->startExp};
}

// One Od buys one exp: a price of 300 adds 300 exp and takes 300 Od. This changes only the local
// record and purse; the server hears of it in sendGrowth.
void CUnitModel::buyLevel(int price) {
    m_card->addExp(price);
    CSave::I()->useOd(price);
    COverlayManager::I()->UpdateHeaderOd(true);
}

void CUnitModel::playLevelSound() {
    CAudio::I()->playSE(Audio::SE::HISSATSU, 0.5f);
    CAudio::I()->PlayGeneralLevelUpVoice(m_card.get());
}

void CUnitModel::sendGrowth() {
    CNetwork::I()->AddCharaExp(
        *m_card, answered([this](int success, int levels) { tellReinforced(success, levels); }));
}

// Compares with beforeCard, the unit as the screen was built with, so rebuild has to wait until
// the result has been shown. From level 10 to 12 the level-up is played; at 10 before and after
// there is only a notice; with levels below 1 the screen is rebuilt without a word.
void CUnitModel::tellReinforced(int success, int levels) {
    // Runs when the player closes the message. The voice is stopped even if the screen has gone by
    // then; only the rebuilding needs it alive.
    const auto goOn = then([this] {
        CAudio::I()->stopVoice(true);
        if (isAlive()) rebuild();
    });
    if (success == NET_TOO_LITTLE_OD) {
        const std::string od =
            CData::I()->GetGameParameterString(GAME_PARAM_IDS::OD_NAME, GAME_PARAM_INDEX::VALUE1);
        return notice(od + "不足", od + "が足りませんでした", goOn);
    }
    if (levels < 1) return rebuild();
    if (m_card->level <= beforeCard->level) return notice("キャラクター成長", "成長しました", goOn);
    CAudio::I()->PlayLevelUpVoice(m_card.get());
    result().ShowLevelUp(*beforeCard, *m_card, goOn);
}

// --- evolution ---

void CUnitModel::ShowEvolutionDialog() {
    // While the button is held, m_card carries levels that have not been sent yet, so no other
    // step may start from it.
    if (isFeeding() || !m_card) return;
    if (isMaxRarity()) return askForLuck();
    auto& popup = *GetEvolutionPopup()->get<CEvolutionPopup>();
    popup.SetInformation(*m_card, then([this] { Evolution(); }));
    popup.appear();
    popup_ = &popup;
}

// A second question on top of the popup, which stays open behind it until tellEvolution closes it.
void CUnitModel::Evolution() {
    confirm(CMSG::T("UNIT_EVOLUTION"), "進化させますか？", then([this] {
        CNetwork::I()->EvolutionCharacter(
            m_card->id, answered([this](int result) { tellEvolution(result); }));
    }));
}

// On failure the rebuild comes at once, beneath the notice; on success it waits until the result
// screen is left.
void CUnitModel::tellEvolution(int success) {
    if (popup_) popup_->close();
    if (success != NET_OK) {
        notice(CMSG::T("UNIT_EVOLUTION"), "進化に失敗しました");
        return rebuild();
    }
    CAudio::I()->PlayEvolutionVoice(m_card.get());
    result().ShowEvolutionCharacter(*m_card, then([this] {
        CAudio::I()->stopVoice(true);
        if (!isAlive()) return;
        // m_card is the evolved unit by now. If this was its last rarity, the same button raises
        // luck from here on, and the help for that is due.
        if (isMaxRarity())
            CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::LUCK_REINFORCE, false);
        rebuild();
    }));
}

// --- luck ---

void CUnitModel::askForLuck() {
    // Needs a card whose unit is in the tables, as unit() is dereferenced at once.
    const CTCharacter& character = *unit();
    const auto price = luckPrice(character.max_rarity);
    // additionalLuck counts only what was added to the unit's own luck. With luck 90 and max_luck
    // 99 it may reach 9, and at 9 the request is not offered.
    if (!price || m_card->additionalLuck >= character.max_luck - character.luck) return;
    const int held = CSave::I()->GetHasItemNum(character.fragmentId);
    const std::string title = CMSG::T("LUCK_UP_TITLE");
    // The test for 0 also refuses a player without fragments when the price itself is 0.
    if (held == 0 || held < *price) return notice(title, CMSG::T("LUCK_UP_MESSAGE_DISABLED", *price, held));
    confirm(title, CMSG::T("LUCK_UP_MESSAGE_ENABLED", *price, held, held - *price), then([this] {
        CNetwork::I()->LuckLevelUp(m_card->id, answered([this](int result) { tellLuck(result); }));
    }));
}

void CUnitModel::tellLuck(int success) {
    const std::string title = CMSG::T("LUCK_UP_TITLE");
    if (success != NET_OK) {
        notice(title, CMSG::T("LUCK_UP_FAILED", success));
    } else if (!unit()) {
        notice(title, "ラックが上がりました");
    } else {
        CAudio::I()->playVoice(unit()->cId2, LUCK_VOICE);
        // Shows the total: luck 90 with 4 added gives 94. The callback belongs to nobody and uses
        // no member, so it can stop the voice whether or not this screen still exists.
        notice(title, CMSG::T("LUCK_UP_SUCCESS", unit()->luck + m_card->additionalLuck),
            {engine::nobody, [] { CAudio::I()->stopVoice(true); }});
    }
    rebuild();
}

// --- the mystery ---

void CUnitModel::ShowMysteryMasterDialog() {
    if (isFeeding() || !m_card) return;
    // showActions keeps the button usable while the function is locked, so that the tap arrives
    // here and the condition can be told.
    if (!CSave::I()->IsFunctionReleased(LIMITED_FUNCTION::MYSTERY))
        return notice(CMSG::T("FUNCTION_NOT_RELEASED_TITLE"),
            CData::I()->GetFunctionReleaseCondition(LIMITED_FUNCTION::MYSTERY));
    auto& popup = *GetMysteryMasterPopup()->get<CMysteryMasterPopup>();
    // The popup gets the card itself and tries the choice out on it, so mysteryLevel may already
    // be raised when MysteryMaster runs.
    popup.SetInformation(
        m_card, then([this](int useNum, int useBookNum) { MysteryMaster(useNum, useBookNum); }));
    popup.appear();
    popup_ = &popup;
}

void CUnitModel::MysteryMaster(int useNum, int useBookNum) {
    const CTSkillData* const skill = CData::I()->getSkillData(m_card->mystery);
    if (!skill || !unit()) return static_cast<CMysteryMasterPopup&>(*popup_).Cancel();
    const int fragments = CSave::I()->GetHasItemNum(unit()->fragmentId);
    std::string message = CMSG::T("MYSTERY_MASTER_MESSAGE", skill->name, fragments, fragments - useNum);
    if (const CTItem* book = mysteryBookOf(*unit()); book && useBookNum > 0) {
        // Holding 5 books and using 2 adds a line ending in 5個→3個.
        const int held = CSave::I()->GetHasItemNum(book->id);
        message += "\r\n" + book->name + " " + std::to_string(held) + "個→" +
                   std::to_string(held - useBookNum) + "個";
    }
    // Only a choice that reaches a new level gets this line; startMysteryLevel still holds the
    // level before the trial.
    if (m_card->mysteryLevel != m_card->startMysteryLevel)
        message += "\r\n奥義レベル" + std::to_string(m_card->startMysteryLevel) + "→" +
                   std::to_string(m_card->mysteryLevel);
    confirm(CMSG::T("MYSTERY_MASTER_TITLE"), message, then([this, useNum, useBookNum] {
        CNetwork::I()->MysteryLevelUp(
            m_card->id, useNum, useBookNum, answered([this](int result) { tellMystery(result); }));
    }));
}

void CUnitModel::tellMystery(int success) {
    if (success < NET_OK) { // without a reply, it is still the record on which the choice was tried out
        m_card->revertMysteryExp();
        takeAnew(m_card);
    }
    // Unlike in the other steps, outcomes above NET_OK are successes too: 2 and 3 are the greater
    // ones. Failure is therefore tested with less than, not with unequal.
    notice("奥義強化", success < NET_OK ? "奥義強化に失敗しました"
                       : success == 2   ? "大成功"
                       : success == 3   ? "極大成功"
                                        : "成功");
    if (success >= NET_OK && unit()) CAudio::I()->playVoice(unit()->cId2, MYSTERY_VOICE);
    if (popup_) popup_->close();
    rebuild();
}

// --- joining ---

void CUnitModel::ShowCharacterReleaseDialog() {
    if (!m_card || m_card->isReleased || !unit()) return;
    auto& popup = *GetUnitReleaseDialog()->get<CUnitReleaseDialog>();
    popup.SetInformation(*unit(), then([this] { ReleaseUnit(); }));
    popup.appear();
    popup_ = &popup;
}

// Closes the popup before asking the server, since Decide leaves it open. The request goes by tid,
// the unit's id in the tables, and its answer brings the card that was made.
void CUnitModel::ReleaseUnit() {
    popup_->close();
    CNetwork::I()->ReleaseCharacter(
        m_card->tid, answered([this](int result, const Card& newCard) { tellRelease(result, newCard); }));
}

void CUnitModel::tellRelease(int success, const Card& newCard) {
    if (success != NET_OK) {
        notice(CMSG::T("UNIT_RELEASE"), CMSG::T("UNIT_RELEASE_FAILED"));
        return rebuild();
    }
    // answered has only refreshed the card that stood for the unreleased unit. This moves the
    // screen on to the new one; a null card would leave m_card unchanged.
    takeAnew(newCard);
    if (!unit()) { // newer than the tables
        notice(CMSG::T("UNIT_RELEASE"), "仲間になりました");
        return rebuild();
    }
    CAudio::I()->playVoice(unit()->cId2, JOINED_VOICE);
    result().ShowNewCharacter(*m_card, then([this] {
        if (isAlive()) rebuild();
    }));
}

// --- the favourite ---

void CUnitModel::ChangeFavorite() {
    // who is captured by value, so the question and the later answer name the same unit.
    if (!m_card || !m_card->isReleased || !unit()) return;
    const std::string who = "お気に入りキャラクターを\r\n" + unit()->name;
    confirm("お気に入り変更", who + "\r\nに変更します", then([this, who] {
        CNetwork::I()->ChangeFavorite(*m_card, answered([this, who](int result) {
            notice("お気に入り変更",
                result == NET_OK ? who + "\r\nに変更しました" : "お気に入りキャラクターの変更に失敗しました");
            // No rebuild: of the unit's own display only the favourite mark changes, and
            // showExtras draws it.
            showExtras();
        }));
    }));
}
