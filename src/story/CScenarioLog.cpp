#include "story/CScenarioLog.h"

#include "story/ScenarioLine.h"
#include "toolkit/CMSG.h"

void CScenarioLog::showScenarioLog(const std::vector<CConvNode>& lines) {
    std::string text;
    for (const CConvNode& node : lines) {
        const ScenarioLine line = readScenarioLine(node.value, "\n");
        if (!line.name.empty()) text += line.name + "\n";
        text += line.text + " ▽  \n\n";
    }
    logText->text = text;
    const float height = float(CMSG::getLineCount(text, 16)) * logText->fontSize * 1.2f;
    for (const auto& part : {logContent, logTextTransform}) part->setSize({part->size().x, height});
    frame_->setActive(true);
}
