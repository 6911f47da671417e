// The notices of the scene manager: lines that slide in from below and go by themselves.
#include "data/CData.h"
#include "data/Mission.h"
#include "engine/touch/Input.h"
#include "shell/effects/CEffectManager.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Log.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

// Shows one notice, which rises in half a second, stays for one more and then ends; a tap ends it
// sooner. Both ways run the same step, which stops the action, so it can't come a second time.
void CSceneManager::ShowBarNoticeDialog(const Text& message, Hidden animationEndCallback) {
    Vel::C::LOG(message);
    if (barNotiveBlack) barNotiveBlack->destroy();
    // A list still waiting goes with it, since its rest lives in that callback.
    stopAction(barNoticeEffectId); // the end of the one before, which now never comes
    COverlayManager* const overlay = COverlayManager::I();
    barNotiveBlack = overlay ? overlay->showTemplateInModal(BarNoticeTemplate, {}, true, false) : nullptr;
    if (!barNotiveBlack) return Vel::C::LOG_E("not found BarNoticeDialog");
    parts::write(*barNotiveBlack, "Dialog/message", message);

    const auto end = [this, animationEndCallback] {
        // Before the callback, which may open a notice that sets a touch handler of its own.
        if (auto* touch = CEffectManager::I()) touch->setOffTouch(); // none while the scene changes
        stopBarDialog(animationEndCallback);
        if (!barNotiveBlack) engine::Input::forgetPress(); // not before another, or a double tap ends both
    };
    barNoticeEffectId = runAction(Vel::Spawn::create({
        Vel::Callback::create(this,
            [this, end] {
                if (auto* touch = CEffectManager::I()) touch->setOnTouch(then(end));
            }),
        Vel::Sequence::create(
            {Vel::MoveTo::create(barNotiveBlack->find("Dialog"), {0, 116, 0}, 0.5f, Vel::Ease::QUART_OUT),
                Vel::Wait::create(1), Vel::Callback::create(this, end)}),
    }));
}

void CSceneManager::stopBarDialog(const Hidden& animationEndCallback) {
    stopAction(barNoticeEffectId);
    // Destroyed before the callback runs, because the callback may put the next notice into the
    // same two fields.
    if (barNotiveBlack) barNotiveBlack->destroy();
    animationEndCallback();
}

void CSceneManager::ShowBarNoticeDialog(std::vector<Text> messages, Hidden animationEndCallback) {
    if (messages.empty()) return;
    const Text first = messages.front();
    messages.erase(messages.begin());
    if (messages.empty()) return ShowBarNoticeDialog(first, animationEndCallback);
    // For A, B and C, A is shown with a callback that holds B and C, then B with one that holds C;
    // C gets the caller's callback.
    ShowBarNoticeDialog(first, then([this, messages, animationEndCallback] {
        ShowBarNoticeDialog(messages, animationEndCallback);
    }));
}

void CSceneManager::ShowMissionCompleteNotice() {
    const std::vector<Text>& told = CSave::I()->getCompletedMissionIds();
    std::vector<Text> messages, ids;
    for (const auto& cleared : CSave::I()->GetClearedAndNotReceivedMissions()) {
        const CTMission* mission = CData::I()->GetMission(cleared->missionId);
        // A mission that the tables don't know is not noted as told either, so it can still be
        // announced later.
        if (!mission || std::ranges::find(told, cleared->missionId) != told.end()) continue;
        messages.push_back(CMSG::T("MISSION_CLEARED_MESSAGE", mission->description));
        ids.push_back(cleared->missionId);
    }
    if (ids.empty()) return;
    ShowBarNoticeDialog(messages, {});
    // Noted at once and not when the notices end, so one that is cut short does not come again.
    CSave::I()->addCompleteMissionIdsLocal(ids);
}
