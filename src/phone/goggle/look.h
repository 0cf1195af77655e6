// How the web looks in the browser: dark pages whose type follows the year. Each function draws at `y` and answers
// where the next row goes.
//
//     double y = look::section(content, 0, "Alerts");
//     y = look::fact(content, y, width, "Album", "Paper Moon");
//     look::button(content, look::MARGIN, y, "Get alerts", {.primary = true, .onTap = [&browser] { follow(browser);
//     }});
#pragma once

#include "phone/goggle/model.h"
#include "ui/kit.h"

#include <array>

namespace game::goggle::look {

using ui::kit::Handler;

inline constexpr Color INK{0.91, 0.92, 0.94}, GREY{0.62, 0.64, 0.67}, LINK{0.54, 0.7, 1}, BLUE{0.4, 0.62, 1},
    RED{0.96, 0.36, 0.31}, YELLOW{0.98, 0.78, 0.18}, GREEN{0.3, 0.78, 0.45}, FIELD{0.19, 0.2, 0.22},
    LINE{0.24, 0.25, 0.27}, SHADE{0.11, 0.11, 0.12}, PAGE{0.07, 0.07, 0.08}, CARD{0.13, 0.13, 0.14},
    WHITE = engine::WHITE, VIOLET{0.45, 0.3, 0.85};
inline constexpr std::array<Color, 3> SERIES{{{0.26, 0.52, 0.96}, {0.92, 0.26, 0.21}, {0.98, 0.65, 0.02}}};
inline constexpr double MARGIN = 18;
inline constexpr const char* ENCYCLOPEDIA = "The Music Encyclopedia";

// The year's web: set when the browser opens. The early one has letters with feet, corners, and lines under its
// links.
inline model::Era era = model::Era::MODERN;
inline bool isPlain() { return era == model::Era::PLAIN; }
const char* regular();
const char* semi();
const char* black();

struct TextOptions {
    double size = 14;
    Color color = INK;
    bool semi = false;
    double width = 0; // wrapped to it; 0 = one line
    double fit = 0;   // shrunk to it
    double anchorX = 0, anchorY = 0;
    const char* font = nullptr; // in place of the page's own
    bool name = false;          // of a person or work: it is the same in every language
};
Ref<Label> text(Group&, const std::string& text, double x, double y, const TextOptions& options = {});
// A paragraph in the page's margins: y of the next one.
double paragraph(Group&, double y, double width, const std::string& text, const TextOptions& options = {});
double link(Group&, const std::string& text, double x, double y, const TextOptions& options = {}); // its bottom

Ref<Rect> hit(Group&, double x, double y, double w, double h, Handler onTap);
struct ButtonOptions {
    bool primary = false;
    Handler onTap;
    double height = 34;
};
double button(Group&, double x, double y, const std::string& text, const ButtonOptions& options = {}); // its width
double buttonWidth(const std::string& text);
double section(Group&, double y, const std::string& text);
double divider(Group&, double y, double width);
void rule(Group&, double y, double width, double margin = 0); // a hairline
double fact(Group&, double y, double width, const std::string& label, const std::string& value = "");
void spark(Group&, double x, double y, double w, double h, const std::vector<double>& values, Color color);
struct Series {
    std::vector<double> values;
    Color color;
};
void chart(Group&, double x, double y, double w, double h, const std::vector<Series>& series); // from 0 to 100

// ---- news

Color tone(const std::string& kind, Color otherwise = BLUE);
Paint shaded(Color color, engine::Toward toward = engine::Toward::DOWN); // to a dark shade of itself
// The picture of a story: its kind's colour and icon.
Ref<Rect> picture(Group&, double x, double y, double w, double h, const std::string& kind, int64_t id,
                  double radius = 0);
std::string date(int year, int week); // "Week 12, 2004"

// ---- people

// The player's picture in the browser, or initials; around (x, y).
void avatar(Group&, double x, double y, double size, const std::string& name, const std::string& picture,
            Color ground);

Color readable(Color);                 // on a dark page: a site's own colour may be black
std::string capital(std::string text); // with a large first letter

} // namespace game::goggle::look
