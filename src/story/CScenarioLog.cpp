/*
 * Joins the lines of a story into one text and fits the height of the log to it.
 */
#include "story/CScenarioLog.h"

#include "engine/text/Typesetter.h"
#include "story/ScenarioLine.h"

void CScenarioLog::showScenarioLog(const std::vector<CConvNode>& lines) {
    std::string text;
    for (const CConvNode& node : lines) {
        const ScenarioLine line = readScenarioLine(node.value, "\n");
        if (!line.name.empty()) text += line.name + "\n";
        text += line.text + " ▽  \n\n";
    }
    logText->text = text;
    const float width = logText->object().size().x;
    // Measured at the text's present width, which decides where lines wrap; the parts then take
    // this height and keep their own widths.
    const float height = engine::Typesetter(*logText).measure(logText->fontSize, width).y;
    for (const auto& part : {logContent, logTextTransform}) part->setSize({part->size().x, height});
    frame_->setActive(true);
}
