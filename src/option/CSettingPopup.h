// The settings of this device. Each takes effect at once; closing their popup writes them.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

struct CLocalSave;

class CSettingPopup : public engine::Component {
public:
    // Deletes all pictures and sounds, and loads them again. What the player is told of them differs with the
    // quality, "high" or "low"; they are the same.
    void onDataDownload(const std::string& quality);
    // Deletes them, and goes back to the title.
    void onCacheClear();
    void save();

    engine::Ref<engine::Slider> bgmSlider, voiceSlider, seSlider;
    engine::Ref<engine::Text> bgmVolume, voiceVolume, seVolume;
    engine::Ref<engine::Button> bgmMinus, bgmPlus, voiceMinus, voicePlus, seMinus, sePlus;
    engine::Ref<engine::Toggle> effectBattleToggle, effectMysteryToggle, effectAllMysteryToggle; // close-ups
    engine::Ref<engine::Toggle> operationActionToggle, operationStandToggle, operationDoubleTapToggle;
    engine::Ref<engine::Toggle> pushOnOffToggle, pushStaminaRecovery, pushArenaStaminaRecovery,
        pushEventStart;

    void created() override;
    REFLECT(CSettingPopup, bgmSlider, voiceSlider, seSlider, bgmVolume, voiceVolume, seVolume, bgmMinus,
        bgmPlus, voiceMinus, voicePlus, seMinus, sePlus, effectBattleToggle, effectMysteryToggle,
        effectAllMysteryToggle, operationActionToggle, operationStandToggle, operationDoubleTapToggle,
        pushOnOffToggle, pushStaminaRecovery, pushArenaStaminaRecovery, pushEventStart, onDataDownload,
        onCacheClear, save)

private:
    struct Volume {
        engine::Ref<engine::Slider> slider;
        engine::Ref<engine::Text> text;
        engine::Ref<engine::Button> minus, plus;
        void show() const;
    };
    void bind(const Volume& volume, float (CLocalSave::*get)() const, void (CLocalSave::*set)(float));
    void bind(engine::Toggle& toggle, bool (CLocalSave::*get)() const, void (CLocalSave::*set)(bool));
    // These options are kept as 2 for on and 1 for off.
    void bind(engine::Toggle& toggle, int (CLocalSave::*get)() const, void (CLocalSave::*set)(int));
};
