// The lines of a story so far, to be read again.
#pragma once

#include "engine/text/Text.h"
#include "story/CScenario.h"

class CScenarioLog : public engine::Component {
public:
    void showScenarioLog(const std::vector<CConvNode>& lines);
    void hideScenarioLog() { frame_->setActive(false); }

    engine::Ref<engine::Object> frame_, logContent, logTextTransform;
    engine::Ref<engine::Text> logText;

    REFLECT(CScenarioLog, frame_, logContent, logTextTransform, logText, hideScenarioLog)
};
