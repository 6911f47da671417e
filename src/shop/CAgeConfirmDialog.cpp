/*
 * Takes a date of birth in three fields and hands it on once the player has confirmed it; it also
 * derives an age from two dates, and a monthly spending limit from an age. Each field handler
 * stores its number, or 0 when the text is refused, and Decide tests the three numbers together
 * before it asks for confirmation.
 */
#include "shop/CAgeConfirmDialog.h"

#include "engine/Numbers.h"
#include "shell/dialogs/Confirm.h"
#include "toolkit/CMSG.h"
#include "toolkit/Clock.h"

#include <algorithm>

using std::chrono::year_month_day;

namespace {

year_month_day dayOf(Vel::DateTime date) {
    return year_month_day(std::chrono::floor<std::chrono::days>(date));
}

// The number that stands there, or 0, and then the field is emptied.
int take(engine::InputField& field, const std::string& text, const std::function<bool(int)>& isValid) {
    const int number = engine::parseNumber<int>(text).value_or(0);
    if (isValid(number)) return number;
    field.setText("");
    return 0;
}

} // namespace

// Month and day are compared as a pair, and a birthday still to come this year takes one off: for
// a birth on 2004-05-10 the result is 19 on 2024-05-09 and 20 a day later.
int ageOf(Vel::DateTime birthDay, Vel::DateTime today) {
    const year_month_day born = dayOf(birthDay), now = dayOf(today);
    const bool isBeforeBirthday = std::pair(now.month(), now.day()) < std::pair(born.month(), born.day());
    return int(now.year()) - int(born.year()) - isBeforeBirthday;
}

std::optional<int> monthlyLimit(int age) {
    if (age >= 20) return std::nullopt;
    return age < 16 ? 5000 : 20000;
}

void CAgeConfirmDialog::OnYearValueChanged(const std::string& text) {
    const int thisYear = int(dayOf(Vel::C::Now()).year());
    yearNum = take(*YearField, text, [&](int year) { return year >= 1800 && year <= thisYear; });
}

void CAgeConfirmDialog::OnMonthValueChanged(const std::string& text) {
    monthNum = take(*MonthField, text, [](int month) { return month >= 1 && month <= 12; });
}

void CAgeConfirmDialog::OnDayValueChanged(const std::string& text) {
    const year_month_day today = dayOf(Vel::C::Now());
    // Parts not yet entered are taken from today's date, so that the day can be tested in any
    // case. With 2 as the month, 30 is refused whatever the year.
    const auto year = yearNum ? std::chrono::year(yearNum) : today.year();
    const auto month = monthNum ? std::chrono::month(unsigned(monthNum)) : today.month();
    dayNum = take(*DayField, text, [&](int day) {
        return day >= 1 && day <= 31 && year_month_day(year, month, std::chrono::day(unsigned(day))).ok();
    });
}

void CAgeConfirmDialog::Decide() {
    if (isClosing()) return;
    // The day was tested with the year and month that stood there then.
    const year_month_day date = std::chrono::year(yearNum) / monthNum / dayNum;
    // Year 0 is valid for chrono, so a missing year needs its own test. A month or day of 0 fails
    // ok(), and so does February 29 once the year is changed from 2000 to 2001.
    if (!yearNum || !date.ok())
        return notice("入力に誤りがあります", "生年月日が正しく入力されていません\r\n再度入力してください");

    const auto yes = [this] {
        decideCallback(yearNum, monthNum, dayNum);
        close();
    };
    confirm("確認",
        "<size=25>生年月日は一度登録すると変更することができません</"
        "size>\r\n以下の内容で登録しますか？\r\n\r\n" +
            CMSG::F("<color=#FE2E2E>{0}年{1:00}月{2:00}日</color>", yearNum, monthNum, dayNum),
        then(yes));
}

void CAgeConfirmDialog::Cancel() {
    if (isClosing()) return;
    cancelCallback();
    close();
}
