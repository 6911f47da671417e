// The ways to the sort and filter dialogs.
#include "engine/text/Text.h"
#include "shell/lists/FilterDialogs.h"
#include "shell/lists/SortDialogs.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Log.h"

namespace {

// Opens the dialog built from `kind`, writes its title, then hands over both callbacks with Set.
// The template must have a child "Dialog/Title" that carries a Text, as the result of find is used
// unchecked.
template <class Dialog>
void choose(const engine::Template& kind, const std::string& title, engine::Callback<void()> chosen,
    engine::Callback<void()> closed) {
    auto* const dialog = Popup::open<Dialog>(kind);
    // Without a dialog both callbacks are dropped uncalled, so a caller can't count on hearing
    // back.
    if (!dialog) return Vel::C::LOG_E("there is no dialog for \"" + title + "\"");
    dialog->object().find("Dialog/Title")->template get<engine::Text>()->text =
        title.empty() ? "ソート" : title;
    dialog->Set(std::move(chosen), std::move(closed));
}

} // namespace

void CSceneManager::showCardSortDialog(const Text& title, Hidden sortCallback, Hidden closeCallback) {
    choose<SortDialog>(CardSortDialogTemplate, title, sortCallback, closeCallback);
}
void CSceneManager::showEquipSortDialog(const Text& title, Hidden sortCallback, Hidden closeCallback) {
    choose<SortDialog>(EquipSortDialogTemplate, title, sortCallback, closeCallback);
}
// FilterDialog is abstract, so what opens here is a derived dialog such as CCardFilter, and the
// template decides which one.
void CSceneManager::showCardFilterDialog(const Text& title, Hidden filterCallback, Hidden closeCallback) {
    choose<FilterDialog>(CardFilterDialogTemplate, title, filterCallback, closeCallback);
}
void CSceneManager::showEquipFilterDialog(const Text& title, Hidden filterCallback, Hidden closeCallback) {
    choose<FilterDialog>(EquipFilterDialogTemplate, title, filterCallback, closeCallback);
}
