/*
 * Parses dates from text and writes them by a pattern, with no time zone involved. parseDate lets
 * a Scanner take the text apart from front to back; each successful step shortens the text, so the
 * order of the calls is the format. readTime goes on with the same Scanner after the date.
 * formatDate works on its own and handles one run of equal letters at a time.
 */
#include "toolkit/DateTime.h"

#include "engine/Numbers.h"

namespace Vel {

namespace {

using namespace std::chrono;

// Takes numbers and the signs between them off the front of a text.
class Scanner {
public:
    explicit Scanner(std::string_view text) : text_(text) {}

    // One to `most` digits; -1 when there are none.
    int number(std::size_t most) {
        const std::size_t length = std::min(text_.find_first_not_of("0123456789"), text_.size());
        // A run that is too long is refused whole and left in place: "123" with most 2 gives -1,
        // not 12.
        if (length == 0 || length > most) return -1;
        // The run holds digits only and no caller allows more than four, so there is always a
        // value to take.
        const int value = *engine::parseNumber<int>(text_.substr(0, length));
        text_.remove_prefix(length);
        return value;
    }

    // The next character, when it is one of these; else 0.
    char sign(std::string_view signs) {
        if (text_.empty() || signs.find(text_.front()) == std::string_view::npos) return 0;
        const char sign = text_.front();
        text_.remove_prefix(1);
        return sign;
    }

    bool atEnd() const { return text_.empty(); }

    milliseconds fraction() {
        int thousandths = 0;
        // The place falls from 100 to 10, 1 and then 0, so ".5" gives 500 and ".1239" gives 123.
        // Further digits are still taken off but add nothing.
        for (int place = 100; !text_.empty() && text_[0] >= '0' && text_[0] <= '9'; place /= 10) {
            thousandths += place * (text_[0] - '0');
            text_.remove_prefix(1);
        }
        return milliseconds(thousandths);
    }

private:
    std::string_view text_;
};

std::optional<milliseconds> readTime(Scanner& scan) {
    const int hour = scan.number(2);
    if (hour < 0 || hour > 23 || !scan.sign(":")) return {};
    const int minute = scan.number(2);
    if (minute < 0 || minute > 59) return {};
    milliseconds time = hours(hour) + minutes(minute);
    // Seconds may be left out, and a fraction can only follow seconds.
    if (scan.sign(":")) {
        const int second = scan.number(2);
        if (second < 0 || second > 59) return {};
        time += seconds(second);
        if (scan.sign(".")) time += scan.fraction();
    }
    return time;
}

void appendNumber(std::string& out, int number, std::size_t digits) {
    const std::string text = std::to_string(number);
    // Fills up with zeros but never cuts: 5 in two digits is "05", 2024 in three stays "2024".
    if (text.size() < digits) out.append(digits - text.size(), '0');
    out += text;
}

} // namespace

std::optional<DateTime> parseDate(std::string_view text) {
    Scanner scan(engine::trim(text));
    const int y = scan.number(4);
    const char separator = scan.sign("/-");
    const int m = scan.number(2);
    // The second separator must equal the first, so "2024/1-5" is no date. A failed number has
    // left a -1, which is checked below.
    if (!separator || !scan.sign({&separator, 1})) return {};
    const int d = scan.number(2);
    if (y < 1 || m < 1 || d < 1) return {};
    const year_month_day date = year(y) / m / d;
    // Refuses days that the calendar lacks, such as February 30.
    if (!date.ok()) return {};
    // A date alone means its midnight.
    if (scan.atEnd()) return DateTime(local_days(date));

    if (!scan.sign(" T")) return {};
    // Further spaces before the time are skipped; the body is empty because sign itself takes them
    // off.
    while (scan.sign(" ")) {
    }
    const std::optional<milliseconds> time = readTime(scan);
    // Anything left behind the time, such as a "Z" or an offset, makes the whole text no date.
    if (!time || !scan.atEnd()) return {};
    return local_days(date) + *time;
}

std::string formatDate(DateTime date, std::string_view pattern) {
    // Rounding down, not toward zero, keeps the time of day from being negative before 1970.
    const auto day = floor<days>(date);
    const year_month_day calendar(day);
    const hh_mm_ss time(date - day);
    std::string text;
    while (!pattern.empty()) {
        const char letter = pattern.front();
        // The length of the run sets the least number of digits: "MM" writes May as 05, "M" as 5.
        const std::size_t run = std::min(pattern.find_first_not_of(letter), pattern.size());
        const int hour = static_cast<int>(time.hours().count());
        const int year = static_cast<int>(calendar.year());
        switch (letter) {
        // Up to two letters give the year within its century, so 2024 is 24 for "yy" and 2024 for
        // "yyyy".
        case 'y': appendNumber(text, run > 2 ? year : year % 100, run); break;
        case 'M': appendNumber(text, static_cast<int>(unsigned(calendar.month())), run); break;
        case 'd': appendNumber(text, static_cast<int>(unsigned(calendar.day())), run); break;
        case 'H': appendNumber(text, hour, run); break;
        // On the twelve-hour clock 0 becomes 12, 12 stays 12 and 13 becomes 1.
        case 'h': appendNumber(text, (hour + 11) % 12 + 1, run); break;
        case 'm': appendNumber(text, static_cast<int>(time.minutes().count()), run); break;
        case 's': appendNumber(text, static_cast<int>(time.seconds().count()), run); break;
        // Other characters are copied as they stand. There is no way to quote one of the letters
        // above.
        default: text += pattern.substr(0, run);
        }
        pattern.remove_prefix(run);
    }
    return text;
}

} // namespace Vel
