// The controls around a story: the log, the options, auto mode, the window that can be hidden, and the way
// out.
#include "shell/dialogs/Confirm.h"
#include "story/CScenarioManager.h"
#include "toolkit/CMSG.h"
#include "toolkit/action/Tweens.h"

using Vel::Ease;

void CScenarioManager::buttonLog() {
    // Auto mode goes off first, or the story could play on behind the log.
    setAuto(false);
    scenarioLog->showScenarioLog(m_LogData);
}

// --- options ---

void CScenarioManager::buttonOption() {
    setAuto(false);
    scenarioOption->showScenarioOption();
    NameAction();
}

void CScenarioManager::NameAction() {
    OptionTitle->text = CMSG::T("SCENARIO_OPTION_TITLE");
    // Half the title and a gap of 20: a title 200 wide puts the ornaments at -120 and 120. The
    // text has to be set before it is measured.
    const float side = 20 + OptionTitle->preferredWidth() / 2;
    for (const auto& [ornament, x] : {std::pair("Heading_L", -side), std::pair("Heading_R", side)}) {
        Object* const heading = OptionTitle->object().find(ornament);
        // Back to the middle first, as MoveBy adds to the present place and each opening would
        // push them further out.
        heading->setPosition({});
        runAction(Vel::MoveBy::create(heading, {x, 0}, 0.2f, Ease::BACK_IN));
    }
}

void CScenarioManager::buttonSetting() {
    m_bShowSetting = !m_bShowSetting;
    runAction(Vel::MoveTo::create(Setting, {0, m_bShowSetting ? -610.f : -735.f}, 0.4f, Ease::QUAD_OUT));
}

// --- how it goes on ---

void CScenarioManager::buttonAuto() {
    setAuto(!m_bAuto);
    // A line that has already run out, with its voice, is left at once; one still running is not
    // cut short.
    if (m_bAuto && scenarioTouch->isActiveSelf() && !m_bFlowingMessage && !isVoicePlaying()) ShowNextNode();
}

void CScenarioManager::setAuto(bool isAuto) {
    m_bAuto = isAuto;
    autoSign->setActive(isAuto);
}

void CScenarioManager::buttonCloseWindow() {
    setAuto(false);
    for (const auto& part : {messageBase, chr_Decoy, messageWindowCloseButton}) part->setActive(false);
    messageWindowOpenButton->setActive(true);
}

void CScenarioManager::buttonSkip() {
    setAuto(false);
    confirm("スキップ", "スキップします。よろしいですか？", then([this] { EndConversation(); }));
}
