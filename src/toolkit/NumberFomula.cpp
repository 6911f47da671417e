/*
 * Evaluates a formula in one pass from left to right, with a stack of levels, one for each open
 * bracket. Digits gather in the top level until an operator or bracket ends them. Brackets still
 * open at the end are closed as if written out.
 */
#include "toolkit/NumberFomula.h"

#include "engine/Numbers.h"
#include "toolkit/Log.h"

#include <string>
#include <vector>

namespace {

// What has been read of one pair of brackets: sum + product, then an operator, then the operand that is under
// way.
struct Level {
    // Holding back the last product gives * and / their precedence: in 2+3*4, sum is 2 and product
    // 3 when the 4 arrives, so product becomes 12 and the result 14.
    double sum = 0, product = 0;
    char operation = '+';
    std::string number;
    std::vector<double> groups;
    bool readable = true;

    // An operand is a number or a bracket, not both.
    double operand() {
        if (groups.size() == 1 && number.empty()) return groups.front();
        const std::optional<double> value =
            groups.empty() ? engine::parseNumber<double>(number) : std::nullopt;
        // An empty operand is 0 without complaint, which lets -3 be read as 0 - 3.
        readable = readable && (value || number.empty());
        return value.value_or(0);
    }

    // Ends the operand at the next operator.
    void apply(char next) {
        const double value = operand();
        switch (operation) {
        case '*': product *= value; break;
        case '/': product /= value; break;
        default: sum += product, product = operation == '-' ? -value : value;
        }
        operation = next;
        number.clear();
        groups.clear();
    }

    double close() {
        apply('+');
        return sum + product;
    }
};

} // namespace

double NumberFomula::Eval(std::string_view formula) {
    std::vector<Level> levels(1);
    bool readable = true;
    const auto closeInner = [&] {
        // The inner level must leave the stack first, so that back() is the one around it, which
        // receives the value as an operand.
        Level inner = std::move(levels.back());
        levels.pop_back();
        levels.back().groups.push_back(inner.close());
        readable = readable && inner.readable;
    };

    for (const char letter : formula) {
        if (letter == '(') {
            levels.emplace_back();
        } else if (letter == ')') {
            // The first level stands for the whole formula and has to remain.
            if (levels.size() > 1) closeInner();
        } else if (std::string_view("+-*/").find(letter) != std::string_view::npos) {
            levels.back().apply(letter);
        } else if (std::string_view("0123456789.xX#").find(letter) != std::string_view::npos) {
            levels.back().number += letter;
        }
    }
    while (levels.size() > 1) closeInner();

    const double value = levels.front().close();
    if (!readable || !levels.front().readable)
        Vel::C::logErrorOnce("formula \"" + std::string(formula) + "\" cannot be read");
    return value;
}
