// What everything on the phone is written with, and how large an app's icon is.
#pragma once

namespace game::ui::iphone {

struct Fonts {
    const char* light = "fonts/Inter/static/Inter_18pt-Light.ttf";
    const char* regular = "fonts/Inter/static/Inter_18pt-Regular.ttf";
    const char* medium = "fonts/Inter/static/Inter_18pt-Medium.ttf";
    const char* semi = "fonts/Inter/static/Inter_18pt-SemiBold.ttf";
    const char* bold = "fonts/Inter/static/Inter_18pt-Bold.ttf";
    const char* exbold = "fonts/Inter/static/Inter_18pt-ExtraBold.ttf";
    const char* black = "fonts/Inter/static/Inter_18pt-Black.ttf";
};
inline constexpr Fonts FONT;

inline constexpr double ICON = 46;

} // namespace game::ui::iphone
