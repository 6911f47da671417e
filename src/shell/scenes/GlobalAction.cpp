// Jumps that content asks for: banners, missions, web pages, dialogs about something that is missing.
#include "engine/Numbers.h"
#include "engine/device/Device.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"

namespace {

struct Jump {
    const char* screen;
    const char* key; // under which the screen finds the parameter; none: it takes none
};

std::optional<Jump> jumpOf(GLOBAL_ACTION action) {
    switch (action) {
    case GLOBAL_ACTION::NOTICE: return {{"notice", nullptr}};
    case GLOBAL_ACTION::SHOP: return {{"shop", "shopId"}};
    case GLOBAL_ACTION::GACHA: return {{"gacha", "gachaId"}};
    case GLOBAL_ACTION::QUEST: return {{"questMenu", "questId"}};
    case GLOBAL_ACTION::MAP: return {{"quest", "midmapId"}};
    case GLOBAL_ACTION::ARENA: return {{"arena", nullptr}};
    case GLOBAL_ACTION::EVENT: return {{"event", "eventId"}};
    default: return std::nullopt;
    }
}

// Back leads from the shop to where the player was, such as the map of an event.
void rememberScreen(SceneParams& params) {
    const CInnerManager* const menu = CInnerManager::I();
    if (!menu) return;
    params.set("from", menu->GetCurrentSceneName());
    params.set("fromParams", menu->GetSceneParams());
}

} // namespace

void CSceneManager::GlobalAction(GLOBAL_ACTION action, const Text& param) {
    if (action == GLOBAL_ACTION::NOTICE && !param.empty()) return ShowWebviewDialog(param, "お知らせ");
    if (action == GLOBAL_ACTION::WEB) {
        engine::Device::openInBrowser(param);
        return;
    }
    const auto jump = jumpOf(action);
    if (!jump) return;

    const Params params = sceneParams({});
    if (jump->key && !param.empty()) params->set(jump->key, param);
    if (action == GLOBAL_ACTION::SHOP) rememberScreen(*params);
    CInnerManager::OpenScreen(jump->screen, params);
}

std::optional<std::pair<GLOBAL_ACTION, std::string>> CSceneManager::readAction(const Text& message) {
    const auto colon = message.find(':');
    if (colon == Text::npos) return std::nullopt;
    const std::string_view name = engine::trim(std::string_view(message).substr(0, colon));
    auto action = engine::enumValue<GLOBAL_ACTION>(name, engine::Case::Ignored);
    if (const auto number = engine::parseNumber<int>(name)) action = GLOBAL_ACTION(*number);
    if (!action) return std::nullopt;
    return std::pair(*action, message.substr(colon + 1));
}
