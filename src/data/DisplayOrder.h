#pragma once

// How rows of a table stand in a list: by their "displayOrder", the newest of equal ones first.
inline constexpr auto inDisplayOrder = [](const auto* a, const auto* b) {
    return a->displayOrder != b->displayOrder ? a->displayOrder < b->displayOrder : a->id > b->id;
};
