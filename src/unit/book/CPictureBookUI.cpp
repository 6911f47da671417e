/*
 * Fills the list with the units of the book; when one is picked, hands its id and the player's
 * cards to the detail page, then hides the list to the left until openFullPage() calls back.
 */
#include "unit/book/CPictureBookUI.h"

#include "state/CSave.h"
#include "unit/book/BookEntries.h"
#include "unit/book/CPictureBookDetailStatus.h"

void CPictureBookUI::start() {
    units->show(
        {Listed::UNITS, unitNode, bookEntries, [count = countBook()](const ListItems&) { return count; }},
        then([this](const ListItem& item) {
            if (const auto entry = item.as<CCharacterForPictureBook>()) showPage(entry->tid);
        }));
}

void CPictureBookUI::showPage(const std::string& unitId) {
    engine::Object* const page = GetCharacterDetailObject();
    if (!page) return;
    page->get<CPictureBookDetailStatus>()->SetDetailData(unitId, &CSave::I()->getCardList());
    list->Hide(CCommonAction::LEFT);
    openFullPage(*page, then([this] { list->Show(CCommonAction::LEFT); }));
}
