/*
 * Has CSave clear the cached data; only when that has ended does the popup go and the notice
 * appear.
 */
#include "title/CTitleCacheClearPopup.h"

#include "shell/dialogs/Confirm.h"
#include "state/CSave.h"

void CTitleCacheClearPopup::casheClear() {
    if (isClosing()) return;
    const auto cleared = [this] {
        object().destroy();
        notice("確認", "キャッシュをクリアしました");
    };
    CSave::I()->run(CSave::I()->clearCachedData(then(cleared)));
}
