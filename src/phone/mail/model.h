// A mail of the phone's inbox, and how the app writes senders, figures and dates.
#pragma once

#include "engine/value.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace game::mail {

using engine::Color;

enum class Box { PRIMARY, TRANSACTIONS, UPDATES, PROMOTIONS };

struct MailMessage {
    std::string key; // the same in every inbox that has it, so that its marks find it again
    Box box = Box::PRIMARY;
    std::string from;
    int abs = 0; // absolute week
    std::string subject, body;
    std::string preview;        // the body on one line, where nothing else is given
    std::optional<Color> color; // of the sender; else chosen by the name
    bool vip = false;           // from somebody close
    struct Action {             // a button below the text that leads to a screen
        std::string label, scene;
        explicit operator bool() const { return !scene.empty(); }
    } action;
    bool read = false, flagged = false, deleted = false;

    bool unread() const { return !read && !deleted; }
};

} // namespace game::mail

namespace game::mail::model {

inline constexpr std::array<Color, 7> SENDER_COLORS{{{0.04, 0.52, 1},
                                                     {1, 0.62, 0.04},
                                                     {0.19, 0.82, 0.35},
                                                     {0.75, 0.35, 0.95},
                                                     {1, 0.22, 0.37},
                                                     {0.25, 0.78, 0.88},
                                                     {0.56, 0.56, 0.58}}};
Color senderColor(std::string_view from);

std::string shortCount(double value); // "1.0K", "2.5M"

// Each game week is one day of the calendar: the 1st, 8th, 15th and 22nd of a month.
std::string date(int abs, int now); // "Today", "Yesterday", "2/22/24"

std::string initials(std::string_view name);              // of its first two words: "jordan_k" is "JK"
std::string shortened(std::string_view text);             // to the two lines of a list's row
bool matches(const MailMessage&, std::string_view query); // in any case, anywhere in it

} // namespace game::mail::model
