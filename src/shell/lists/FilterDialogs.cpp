/*
 * Keeps a filter as one integer with a bit for each choice. Taps change m_filterSetting and
 * recolour the buttons, but the local save sees the result only when Filter confirms it.
 */
#include "shell/lists/FilterDialogs.h"

#include "engine/draw/Image.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"

namespace {

template <class Type>
std::optional<int> bitNamed(const std::string& name) {
    // The enum's value is used as the mask itself, not as a bit's index.
    const auto type = engine::enumValue<Type>(name, engine::Case::Ignored);
    return type ? std::optional(int(*type)) : std::nullopt;
}

} // namespace

void FilterDialog::setButtons() const {
    // The shift binds before the `&`: a setting of 5 lights children 0 and 2.
    for (int i = 0; i < Filters->childCount(); ++i)
        Filters->child(i)->get<engine::Image>()->color = m_filterSetting & 1 << i ? selected : notSelected;
}

void FilterDialog::SelectFilter(const std::string& name) {
    const auto bit = bitOf(name);
    if (!bit) throw std::runtime_error("there is no filter \"" + name + "\"");
    // Flips the choice: 5 with bit 4 becomes 1, and a second tap makes it 5 again.
    m_filterSetting ^= *bit;
    setButtons();
}

void FilterDialog::ResetFilter() {
    m_filterSetting = 0;
    setButtons();
}

void CCardFilter::load() {
    m_filterSetting = CSave::I()->m_localSave->GetCardFilter();
}
void CCardFilter::save() const {
    CSave::I()->m_localSave->SaveCardFilter(m_filterSetting);
}
std::optional<int> CCardFilter::bitOf(const std::string& name) const {
    return bitNamed<CARD_FILTER_TYPE>(name);
}

void CEquipFilter::load() {
    m_filterSetting = CSave::I()->m_localSave->GetEquipFilter();
}
void CEquipFilter::save() const {
    CSave::I()->m_localSave->SaveEquipFilter(m_filterSetting);
}
std::optional<int> CEquipFilter::bitOf(const std::string& name) const {
    return bitNamed<EQUIP_FILTER_TYPE>(name);
}
