// Plays a road through the running game from a file, one step a line, as fast as the machine allows:
//
//     wait title/touch            # up to 10 s, or the seconds written after it
//     tap title/touch
//     see "利用規約"              # this text is on the screen
//     tap "同意する"
//     type name/input アリス      # in place of what stands there
//     hold unit/reinforce 1.5
//     drag 375 600 375 900        # design pixels, from the lower left
//     drag unit/3 +0 +71 +71 +0   # along several places; signed ones begin where the finger is
//     wheel unit/3 -5             # so many notches of the mouse wheel, with the pointer there
//     press unit/3                # the parts of a drag, to look at the screen while it lasts
//     move 375 900
//     lift
//     gone overlay/loading
//     ready turn_end 60           # a finger can use it now
//     text header/rank = 12
//     shot home                   # home.png
//     server fail 503 1           # an order for the local server
//     same                        # the player's data here are those that the server keeps
//     chance 1                    # from here on the dice fall as they always fall for this number
//     purchase UserCancelled      # the store refuses the next purchase like this
//     away                        # the app goes to the background for a moment
//     restart                     # the app is killed and started again on the same data
//     play parts/new_player.steps # the steps of another file, beside this one
//     play long/round.steps 25    # 25 times
//     until inner/quest "OK" skip # taps whichever of these can be tapped, until the first one is there
//     measure                     # tells how much memory is in use, and the longest frame since the last time
//     rest 5                      # what drawing costs while the player only looks; see bench/rest.steps
//
// It is noon in Japan when a road begins, for the game and for the server, and time goes with the frames.
//
// An object is named by the end of its path, or by the text that it shows, in quotes; "400_010_*" is one
// whose name begins so. Wherever a finger goes, a place will do too, but only names hold on screens of every
// shape. What lies above an object gets the tap, as with a real finger. All steps but "server" and "shot"
// wait up to 10 s for what they name; "wait", "gone" and "ready" as many as they say.
//
// At the end, and before each restart, it tells which frame was the longest; a step with a frame that a
// player would see stutter tells so at once. What counts is the main thread's own work, with painting, but
// without the card's, so that neither a busy machine nor one without a graphics card matters much.
#pragma once

#include "engine/Math.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace engine {

class Object;

class StepsPlayer {
public:
    std::filesystem::path file;
    std::filesystem::path shots; // where pictures go; empty: nowhere
    // Starts the program anew, to go on with the step.
    std::function<void(int step)> restart;
    // Makes the program's chance repeat itself.
    std::function<void(unsigned seed)> fixChance;
    // Tells how the program's data differ from the server's; nothing when they are the same.
    std::function<void(std::function<void(std::string differences)> tell)> compareWithServer;

    // Plays from a step on, the first being 0, and prints each. False at the first one that fails, which is
    // told with its reason; the screen is then left in failed.png.
    bool play(int fromStep = 0);

private:
    struct Line {
        std::string place, text; // place: "menu.steps:12"
    };
    using Step = void (StepsPlayer::*)(std::string rest);
    void read(const std::filesystem::path& path);
    void run(const std::string& line);
    void wait(std::string rest);
    void tap(std::string place);
    void type(std::string rest);
    void hold(std::string rest);
    void drag(std::string places);
    void wheel(std::string rest);
    void press(std::string place);
    void move(std::string places);
    void lift(std::string);
    void gone(std::string rest);
    void ready(std::string rest);
    void text(std::string rest);
    void shot(std::string name);
    void order(std::string line);
    void same(std::string);
    void chance(std::string seed);
    void purchase(std::string failure);
    void away(std::string);
    void startAnew(std::string);
    void until(std::string names);
    void measure(std::string);
    void rest(std::string length);

    void frames(float seconds);
    void frame();
    // Tells the step's longest frame when it stutters, and keeps the longest of all.
    void noteLongestFrame(const Line& step);
    void tellLongestFrame() const;
    bool within(float seconds, const std::function<bool()>& holds);
    Object& await(const std::string& name, float seconds = 10);
    // Whether it becomes usable: nothing lies above it, and it is not disabled.
    bool awaitUsable(const std::string& name, float seconds);
    Vec2 takePoint(std::string& rest);
    void touch(std::string& rest);

    std::vector<Line> steps_;
    size_t at_ = 0; // the step that runs
    Vec2 finger_;   // where it is, or was last

    double longestInStep_ = 0, longest_ = 0; // frames, in seconds
    std::string longestAt_;                  // the step of the longest one
};

} // namespace engine
