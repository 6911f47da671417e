// What operations consume and grant, as tables write it: in numbered columns.
#pragma once

#include "engine/Reflect.h"

#include <string>
#include <vector>

// Keeps the numbered columns whose deciding field is set.
template <class Column, class Field>
std::vector<Column> filledColumns(std::vector<Column> columns, Field Column::*decides) {
    std::erase_if(columns, [&](const Column& column) { return column.*decides == Field{}; });
    return columns;
}

struct CTMaterial {
    int type = 0; // its meaning is the table's
    std::string itemId;
    int num = 0;
};

// The base of rows that cost up to five materials.
struct MaterialColumns {
    int type1 = 0, type2 = 0, type3 = 0, type4 = 0, type5 = 0;
    std::string itemId1, itemId2, itemId3, itemId4, itemId5;
    int num1 = 0, num2 = 0, num3 = 0, num4 = 0, num5 = 0;

    std::vector<CTMaterial> material; // the filled columns

    void afterRead() {
        material =
            filledColumns<CTMaterial>({{type1, itemId1, num1}, {type2, itemId2, num2}, {type3, itemId3, num3},
                                          {type4, itemId4, num4}, {type5, itemId5, num5}},
                &CTMaterial::type);
    }
    REFLECT(MaterialColumns, type1, itemId1, num1, type2, itemId2, num2, type3, itemId3, num3, type4, itemId4,
        num4, type5, itemId5, num5)
};
