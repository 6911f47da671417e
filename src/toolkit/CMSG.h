#pragma once

#include "toolkit/Format.h"

#include <string>
#include <string_view>

// The texts that the server sends, by key, and what boxes of text need to know about a text.
namespace CMSG {

// Replaces all texts by those of a table with one "KEY,text" a line. "$" stands for a line break; lines that
// begin with "#" or hold more than one comma are left out. Of a key given twice the first text stays.
void LoadMessageCsv(std::string_view data);

// The text of a key, with the arguments put in; empty for an unknown key.
std::string text(std::string_view label, std::initializer_list<Vel::Value> args);
template <class... Args>
std::string T(std::string_view label, const Args&... args) {
    return text(label, {Vel::Value(args)...});
}

// A text with the arguments put in.
template <class... Args>
std::string F(std::string_view s, const Args&... args) {
    return Vel::format(s, {Vel::Value(args)...});
}

// The lines that a text takes in a box so many full-width characters wide. A last line that is exactly full
// counts one more.
int getLineCount(std::string_view text, int width);
bool IsChar1Byte(char32_t c); // drawn at half width

// What a text that is being typed out shows after a time. The text-end flag turns on one character after the
// last.
std::string getStringByLength(std::string_view text, float nowTime, float oneCharTime);
void getTextEndIcon(bool flg); // sets the flag
bool nowTextEnd();
bool changeTextEnd(); // asked once a frame: true in the first frame of the flag only

// The text between two characters; empty when they are not there, or the first comes twice before the second.
std::string PinchedText(std::string_view text, char32_t delim1, char32_t delim2);

// Whether the text holds a character that names must not have: quotes, tab, comma, semicolon, colon,
// brackets.
bool checkControllCharacter(std::string_view text);

// The text after a way through two encodings, named as "Shift_JIS": a character that either lacks becomes
// "?".
std::string getEncode(std::string_view text, const std::string& from, const std::string& to);

} // namespace CMSG
