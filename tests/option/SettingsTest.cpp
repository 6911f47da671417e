/*
 * Operates the settings dialog in a running game and watches what each control changes. One test
 * compares all settings before and after every control, the other follows a volume from the button
 * to the sound and to the stored preferences. Both start from first-run settings, so earlier
 * changes do not matter.
 */
#include "option/CSettingPopup.h"

#include "engine/file/Preferences.h"
#include "engine/steps/Onlooker.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "shell/dialogs/Popup.h"
#include "shell/effects/CAudio.h"
#include "state/CLocalSave.h"
#include "support/RunningGame.h"

#include <algorithm>

namespace {

using SettingsTest = RunningGame;

TEST_F(SettingsTest, EachControlChangesItsOwnSetting) {
    open("main_inner");
    *CSave::I()->m_localSave = CLocalSave::firstRun();
    auto& popup = *Popup::open(engine::Template("option/settings"))->getBelow<CSettingPopup>();
    // Takes a fresh snapshot at each call. Its order must match that of controls below, since a
    // control and its setting are paired by index.
    const auto settings = [&save = *CSave::I()->m_localSave] {
        return std::vector<float>{save.GetBGMVolume(), save.GetVoiceVolume(), save.GetSEVolume(),
            float(save.isEffectSwitchBattle()), float(save.isEffectSwitchMystery()),
            float(save.isEffectSwitchAllMystery()), float(save.GetOperationAction()),
            float(save.GetOperationStand()), float(save.GetOperationDoubleTap()), float(save.GetRemotePush()),
            float(save.GetPushStaminaRecovery()), float(save.GetPushArenaStaminaRecovery()),
            float(save.GetPushEventStart())};
    };
    engine::Selectable* const controls[] = {popup.bgmMinus.get(), popup.voiceMinus.get(), popup.seMinus.get(),
        popup.effectBattleToggle.get(), popup.effectMysteryToggle.get(), popup.effectAllMysteryToggle.get(),
        popup.operationActionToggle.get(), popup.operationStandToggle.get(),
        popup.operationDoubleTapToggle.get(), popup.pushOnOffToggle.get(), popup.pushStaminaRecovery.get(),
        popup.pushArenaStaminaRecovery.get(), popup.pushEventStart.get()};
    // The battle knows none of these.
    const engine::Selectable* const greyed[] = {popup.operationActionToggle.get(),
        popup.operationStandToggle.get(), popup.operationDoubleTapToggle.get()};
    for (size_t control = 0; control < std::size(controls); ++control) {
        // Taken anew in each round, because the controls before this one have left their changes
        // behind.
        const std::vector<float> before = settings();
        controls[control]->submit();
        pass(0.5f);
        const bool isGreyed = std::ranges::find(greyed, controls[control]) != std::end(greyed);
        // Just the setting with the control's own index may change. Controls 6 to 8 are the greyed
        // ones, and for them nothing may change at all.
        for (size_t setting = 0; setting < before.size(); ++setting)
            EXPECT_EQ(settings()[setting] != before[setting], setting == control && !isGreyed)
                << control << " " << setting;
    }
}

TEST_F(SettingsTest, ALowerVolumeIsHeardAtOnceAndKept) {
    open("main_inner");
    *CSave::I()->m_localSave = CLocalSave::firstRun();
    // Brings the sound in line with the settings just reset, so that the volume read next is a
    // true starting point.
    CAudio::I()->UpdateVolume();
    const float before = CAudio::I()->bgm->volume();
    Popup::open(engine::Template("option/settings"))->getBelow<CSettingPopup>()->bgmMinus->submit();
    EXPECT_LT(CAudio::I()->bgm->volume(), before);
    // Read after the volume was lowered but before the dialog closes, so a difference at the end
    // proves that closing stores the settings.
    const std::string saved = engine::Preferences::getText("local_save");
    pass(0.5f);
    tap(*engine::Onlooker::find("\"とじる\""));
    EXPECT_NE(engine::Preferences::getText("local_save"), saved);
}

} // namespace
