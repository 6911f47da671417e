/*
 * Plays the pending login bonuses one after another, as a row of phases that frame() drives.
 * created() copies the records into a queue, checkLoginBonus() takes the first, prepare() composes
 * its sheet and startLoginBonusEffect() starts its animations. Then the phase rests at WAIT while
 * the end of the main animation and two taps lead through showToday(), showNext() and
 * showNextBonus() back to CHECK. Once the queue is empty, leave() marks the bonuses as watched and
 * changes the scene. The record, the sheet and the effect ids are those of the present bonus and
 * are replaced by the next.
 */
#include "home/login/CLoginBonusManager.h"

#include "data/CData.h"
#include "data/Mission.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/device/Device.h"
#include "engine/file/Settings.h"
#include "shell/effects/CAudio.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"

using engine::Vec2;

namespace {

constexpr int SHEET_SIZE = 2048;
constexpr int HOLD_FROM = 117, HOLD_TO = 118; // the last pose of every animation but the background's

const CTLoginBonus* bonusOf(const CSavePlayerLoginBonus& record) {
    return CData::I()->GetLoginBonus(record.id);
}

// Whether an effect can play so far that its last pose holds.
bool canHold(int effect, int animation) {
    const engine::Object* object = CEffectManager::I()->getEffectObject(effect);
    const auto* player = object ? object->getBelow<engine::AnimationPlayer>() : nullptr;
    if (!player || !player->animation) return false;
    const auto& clips = player->animation->clips;
    // The hold needs the clip to reach its last frame: 118 frames are enough, 117 are not. An
    // animation number outside the clips counts as one that can't hold.
    return animation >= 0 && animation < int(clips.size()) && clips[size_t(animation)].frames >= HOLD_TO;
}

} // namespace

void CLoginBonusManager::created() {
    const auto pending = CSave::I()->GetPlayerLoginBonusList();
    // The queue is a list of its own, so taking from it leaves the save's list alone. That one is
    // marked as watched only in leave(), after the last bonus.
    loginBonusList.assign(pending.begin(), pending.end());
    COverlayManager::I()->hideBars(false);
    if (background) background->sprite = CResource::I()->getMainBGSprite("home");
}

void CLoginBonusManager::frame() {
    Action::frame();
    switch (m_Phase) {
    case Phase::CHECK: return checkLoginBonus();
    case Phase::PREPARE: return prepare();
    case Phase::START: return startLoginBonusEffect();
    case Phase::WAIT: return;
    case Phase::END: return leave();
    }
}

void CLoginBonusManager::checkLoginBonus() {
    // Not set on the first pass, when no bonus has been shown and there is nothing to clear.
    if (assetflag) {
        CResource::I()->endReserveUnloadAsset();
        CResource::I()->ClearAssetBundle();
        CResource::I()->startReserveUnloadAsset();
    }
    for (const int id : {bgId, mainId, todayId, nextId}) CEffectManager::I()->hideEffect(id, false);

    assetflag = !loginBonusList.empty();
    if (loginBonusList.empty()) {
        m_Phase = Phase::END;
        return;
    }
    showingData = loginBonusList.front();
    loginBonusList.pop_front();
    m_Phase = Phase::PREPARE;
}

void CLoginBonusManager::leave() {
    // Comes first, or the next frame would leave a second time.
    m_Phase = Phase::WAIT;
    const auto first = CSave::I()->GetPlayerLoginBonus("100");
    if (first && first->day == 1) engine::Device::track({engine::Settings::text("firstLoginBonusEvent")});
    CSave::I()->WatchedLoginBonusEffect();
    CSceneManager::I()->showScene("main_inner", sceneParams({{"startActiveName", std::string("home")}}));
}

// --- the sheet ---

std::optional<int> CLoginBonusManager::nextDay(const CTLoginBonus& bonus, int day) {
    // A continuous bonus starts over: of 7 days, day 3 leads to 4 and day 7 to 7 % 7 + 1 = 1. With
    // a dayNum of 0 there is no cycle, and the days just count on. Other types end, so day 7 of 7
    // has no next.
    if (bonus.type == LOGIN_BONUS_TYPE::CONTINUOUS)
        return bonus.dayNum > 0 ? day % bonus.dayNum + 1 : day + 1;
    return day < bonus.dayNum ? std::optional(day + 1) : std::nullopt;
}

Vec2 CLoginBonusManager::iconPlace(int index) {
    // Rows go downwards from the origin. Index 17 is column 1 of row 1, at x = 4 + 125 = 129 and y
    // = 900 - 118 = 782.
    const int column = index % MAX_HORIZONTAL_NUM, row = index / MAX_HORIZONTAL_NUM;
    return itemsOrigin +
           Vec2{float(column) * (ICON_SIZE + HORIZONTAL_GAP), float(-row) * (ICON_SIZE + VERTICAL_GAP)};
}

void CLoginBonusManager::prepare() {
    m_Phase = Phase::WAIT;
    mainTexture = nullptr;
    const CTLoginBonus* bonus = bonusOf(*showingData);
    // A bonus that is unknown or has no items is passed over, and the next frame takes the
    // following one. The later steps use bonusOf() without asking again, so they rely on this
    // test.
    if (!bonus || CData::I()->GetLoginBonusItemList(bonus->id).empty()) {
        m_Phase = Phase::CHECK;
        return;
    }
    composeSheet(*bonus);
    m_Phase = Phase::START;
}

void CLoginBonusManager::composeSheet(const CTLoginBonus& bonus) {
    std::vector<engine::Texture::Piece> pieces{{CResource::I()->GetLoginBonusTexture(bonus.resourceId)}};

    // The days stand there twice, so that the cycle can go on beside its end.
    const auto& items = CData::I()->GetLoginBonusItemList(bonus.id);
    const int days = int(items.size());
    for (int i = 0; i < 2 * days; ++i) {
        const CTLoginBonusItem& item = *items[size_t(i % days)];
        const auto icon = CResource::I()->getItemIcon(item.itemId, item.type, CResource::normal);
        // The gap stays empty, as the places go by index and the other icons don't move up.
        if (!icon || !icon->texture) continue;
        // An icon of 128 by 128 gives the corner 6, 6, so six pixels are left out on each side.
        const auto add = [&](Vec2 place) {
            // Its middle, whatever its size.
            const Vec2 corner = (icon->texture->size() - Vec2{ICON_SIZE, ICON_SIZE}) * 0.5f;
            pieces.push_back({icon->texture, int(place.x), int(place.y),
                {std::floor(corner.x), std::floor(corner.y), ICON_SIZE, ICON_SIZE}});
        };
        add(iconPlace(i));
        if (i + 1 == showingData->day) add(todayItemPos);
        // An empty nextDay() equals no number, so that place then stays bare. The second round
        // matters here: with seven items and a dayNum of 0, day 7 leads to 8, which is met only at
        // i = 7 and shows the first item again.
        if (i + 1 == nextDay(bonus, showingData->day)) add(nextItemPos);
    }
    mainTexture = engine::Texture::composed(SHEET_SIZE, SHEET_SIZE, pieces);
}

// --- the show ---

void CLoginBonusManager::startLoginBonusEffect() {
    m_Phase = Phase::WAIT;
    playSE(Audio::SE::ITEM, 1);
    bgId = showEffect(CResource::BG, 10.1f);
    // Days count from 1, animations from 0.
    const int animation = showingData->day - 1;
    mainId = showEffect(CResource::MAIN, 10, animation, then([this](int) { showToday(); }));
    if (mainId == 0 || canHold(mainId, animation)) return;
    // It would never tell its end. The gift comes without the stamp, as when there is no such effect.
    CEffectManager::I()->hideEffect(mainId, false);
    showToday();
}

void CLoginBonusManager::showToday() {
    CAudio::I()->playSE(Audio::SE::GIFT);
    todayId = showEffect(CResource::TODAY, 9.9f);
    CEffectManager::I()->setOnTouch(then([this] { showNext(); }));
}

void CLoginBonusManager::showNext() {
    CAudio::I()->playSE(Audio::SE::GIFT);
    CEffectManager::I()->setOffTouch();
    CEffectManager::I()->hideEffect(todayId, false);
    // After the last day there is no gift to announce, but the second tap is still awaited.
    if (nextDay(*bonusOf(*showingData), showingData->day)) nextId = showEffect(CResource::NEXT, 9.8f);
    CEffectManager::I()->setOnTouch(then([this] { showNextBonus(); }));
}

void CLoginBonusManager::showNextBonus() {
    CEffectManager::I()->setOffTouch();
    // The effects still on show are hidden by checkLoginBonus() in the coming frame.
    m_Phase = Phase::CHECK;
}

int CLoginBonusManager::showEffect(CResource::LOGIN_BONUS_EFFECT_TYPE part, float depth, int animation,
    CEffectManager::onEffectEndCallback ended) {
    const auto [bundle, asset] = CResource::getLoginBonusBundleName(bonusOf(*showingData)->resourceId, part);
    CEffectManager& effects = *CEffectManager::I();
    const int id = effects.showEffect(bundle, asset, {3.75f, 6.67f, depth}, animation, std::move(ended));
    // The background keeps its own pictures and isn't held. The other parts take theirs from the
    // composed sheet, which must therefore be ready before any of them is shown.
    if (part != CResource::BG) {
        effects.setSwapImage(id, {{0, mainTexture}});
        effects.setFrameLoop(id, HOLD_FROM, HOLD_TO);
    }
    return id;
}

void CLoginBonusManager::playSE(Audio::SE sound, float delay) {
    runAction(Vel::Sequence::create(
        {Vel::Wait::create(delay), Vel::Callback::create(this, [sound] { CAudio::I()->playSE(sound); })}));
}

bool CSceneManager::isLoginBonusWaiting() {
    // The same list that created() copies, so true means that the show has at least one record to
    // begin with.
    return !CSave::I()->GetPlayerLoginBonusList().empty();
}
