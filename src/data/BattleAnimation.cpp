/*
 * Turns hand-written attack sequences into JSON, line by line. Comments and blanks go first, then
 * a line's first characters decide what it does. The current frame, its command list and the last
 * command carry over from line to line, so a line belongs to what was opened above it.
 */
#include "data/CData.h"
#include "toolkit/DataStore.h"

namespace {

void removeAll(std::string& text, std::string_view part) {
    // Searches from the start after each cut, so a match formed by the cut goes too. The part must
    // not be empty, or the loop would never end.
    for (size_t at; (at = text.find(part)) != text.npos;) text.erase(at, part.size());
}

void removeBlockComments(std::string& text) {
    for (size_t from; (from = text.find("#->")) != text.npos;) {
        const size_t to = text.find("<-#", from);
        // An unclosed block stays; content() then cuts only its first line at the "#".
        if (to == text.npos) return;
        text.erase(from, to + 3 - from);
    }
}

// What the line says: without its comment and all blanks.
std::string content(std::string line) {
    // find gives npos without a "#", and erase would throw on that; the size erases nothing.
    line.erase(std::min(line.find('#'), line.size()));
    for (const char* blank : {" ", "\t", "　"}) removeAll(line, blank);
    return line;
}

} // namespace

std::string CData::makeBattleAnimationJson(std::string text) {
    removeAll(text, "\r");
    // Must come before the lines are split: blocks may span lines, and their "#->" would otherwise
    // pass for a line comment.
    removeBlockComments(text);

    Vel::DataStore frames;
    std::string frame;
    Vel::Value::List commands;
    // Takes the values of "-" lines that precede the first "!"; it is in no list, so they don't
    // reach the result.
    auto command = std::make_shared<Vel::DataStore>();
    for (size_t from = 0; from < text.size();) {
        const size_t end = std::min(text.find('\n', from), text.size());
        std::string line = content(text.substr(from, end - from));
        from = end + 1;
        if (line.starts_with('@')) {
            removeAll(line, "@");
            frame = line;
            commands.clear();
            // Stored at once, so a frame without commands still appears, with an empty list.
            frames.set(frame, commands);
        } else if (line.starts_with("%start")) {
            const auto loop = std::make_shared<Vel::DataStore>();
            // "%start 3" has lost its blank by now, so the text after the six characters is "3".
            loop->set("frame", line.substr(6));
            frames.set(frame + "_loopStart", loop);
        } else if (line.starts_with("%end")) {
            frames.set(frame + "_loopEnd", std::make_shared<Vel::DataStore>());
        } else if (line.starts_with('!')) {
            command = std::make_shared<Vel::DataStore>();
            command->set("command", line.substr(1));
            commands.emplace_back(command);
            // The frame is set again with the longer list; later "-" lines still fill the command
            // through the shared pointer.
            frames.set(frame, commands);
        } else if (line.starts_with('-')) {
            // "-name:slash" gives "name" and "slash"; "-a:b:c" keeps only "b"; "-loop" gives
            // "loop" with an empty value.
            const size_t colon = std::min(line.find(':'), line.size());
            const std::string value = colon < line.size() ? line.substr(colon + 1) : "";
            command->set(line.substr(1, colon - 1), value.substr(0, value.find(':')));
        }
    }
    return frames.toJson();
}
