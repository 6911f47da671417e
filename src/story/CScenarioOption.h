// How loud stories are. Their speeds are shown beside it, but fixed.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Slider.h"

class CScenarioOption : public engine::Component {
public:
    void showScenarioOption();
    void hideScenarioOption(); // keeps what was set

    void onValueChangedVoice();
    void onValueChangedBGM();

    engine::Ref<engine::Slider> voiceSlider, bgmSlider, textSlider, autoSlider;
    engine::Ref<engine::Text> voiceText, bgmText, textText, autoText;

    REFLECT(CScenarioOption, voiceSlider, bgmSlider, textSlider, autoSlider, voiceText, bgmText, textText,
        autoText, hideScenarioOption, onValueChangedVoice, onValueChangedBGM)
};
