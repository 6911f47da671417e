#include "title/CTitleCacheClearPopup.h"

#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"

void CTitleCacheClearPopup::casheClear() {
    if (isClosing()) return;
    const auto cleared = [this] {
        object().destroy();
        CSceneManager::I()->showSingleDialog("確認", "キャッシュをクリアしました", {});
    };
    CSave::I()->run(CSave::I()->clearCachedData(then(cleared)));
}
