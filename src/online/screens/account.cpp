// The forms to sign in, to register in two steps, and to ask for a new password.
#include "online/account.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/screens/rizidi.h"

#include <algorithm>

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

namespace {

struct Field {
    const char *key, *placeholder;
    bool hidden = false;
};
struct Form {
    std::string title, text, button;
    std::vector<Field> fields;
};

Form formOf(const std::string& mode, int step) {
    if (mode == "reset")
        return {"Reset your password",
                "We'll email you a link to choose a new password. Then sign in once with your email.",
                "Send Reset Link",
                {{"email", "The email you registered with"}}};
    if (mode == "login")
        return {"Sign in to Rizidi",
                "Your nickname and password work on any phone.",
                "Sign In",
                {{"who", "Nickname"}, {"password", "Password", true}}};
    if (step == 1)
        return {
            "Create your account  ·  1/2",
            "Your email is never shown to anyone. It is only used to reset a forgotten password.",
            "Continue",
            {{"nick", "Nickname (3-16: letters, digits, _)"}, {"email", "Email (only to reset your password)"}}};
    return {"Create your account  ·  2/2",
            "Choose a password of 8 characters or more. You'll use it with your nickname on any phone.",
            "Create Account",
            {{"password", "Password (8+ characters)", true}, {"again", "Password again", true}}};
}

bool looksLikeEmail(const std::string& text) {
    size_t at = text.find('@');
    if (at == std::string::npos || at == 0 || text.find('@', at + 1) != std::string::npos) return false;
    size_t dot = text.find('.', at + 2);
    return dot != std::string::npos && dot + 1 < text.size() && text.find_first_of(" \t\r\n") == std::string::npos;
}

} // namespace

void Rizidi::drawAccount() {
    theme::ScreenRect screen = theme::screen();
    Form form = formOf(account_.mode, account_.step);
    bool small = screen.height < 600;
    double width = std::min(screen.width - 32, 400.0), left = screen.centerX - width / 2, inner = width - 40;
    Ref<Group> group = account_.form = layer_->add<Group>();
    double y = frame(group, "Rizidi") + (small ? 0 : 24), icon = small ? 44 : 76;
    kit::rect(group, screen.centerX - icon / 2, y, icon, icon, engine::WHITE, icon * 0.24)->fill =
        engine::PictureFill{"images/rizidi/icon.png"};
    y += icon + (small ? 8 : 20);
    double top = y;
    Ref<Rect> ground = kit::rect(group, left, y, width, 0, look::PANEL, 28);
    y += small ? 14 : 24;
    kit::label(group, form.title, screen.centerX, y,
               {.font = font::black, .size = 21, .anchorX = 0.5, .fit = inner});
    y += 32;
    y += kit::label(group, form.text, screen.centerX, y,
                    {.size = 13.5, .color = look::DIM, .width = inner, .align = Align::CENTER, .anchorX = 0.5})
             ->height() +
         (small ? 10 : 18);

    for (const Field& each : form.fields) {
        std::string key = each.key;
        Ref<engine::TextField> field =
            look::field(group, left + 20, y, inner,
                        {.placeholder = each.placeholder,
                         .text = account_.values[key],
                         .keyboard = key == "email" ? engine::Keyboard::EMAIL : engine::Keyboard::TEXT,
                         .hidden = each.hidden});
        size_t next = account_.fields.size() + 1;
        field->onChanged = [this, key](const std::string& text) { account_.values[key] = text; };
        field->onBegan = [this, y] { slideTo(y); };
        field->onEnded = [this] {
            if (std::ranges::none_of(account_.fields, [](const auto& field) { return field && field->focused(); }))
                slideTo(0);
        };
        field->onSubmitted = [this, next] {
            if (next < account_.fields.size()) return account_.fields[next]->focus();
            submitAccount();
        };
        account_.fields.push_back(field);
        y += look::FIELD + 10;
    }
    y = look::button(group, left + 20, y + 4, inner,
                     {.label = account_.busy ? "Please wait..." : form.button,
                      .accent = accent(),
                      .plain = account_.busy,
                      .onTap = [this] { submitAccount(); }}) +
        (small ? 4 : 10);

    auto link = [&](const std::string& text, const std::string& mode) {
        drawLink(y, text, mode);
        y += 36;
    };
    if (account_.mode == "login") {
        link("New here? Create an account", "register");
        link("Forgot your password?", "reset");
    } else if (account_.mode == "register" && account_.step == 2) {
        link("Back", "register");
    } else {
        link("Back to sign in", "login");
    }
    ground->h = y + (small ? 2 : 8) - top;

    const std::string& line = account_.error.empty() ? account_.info : account_.error;
    if (!line.empty())
        kit::label(group, line, screen.centerX, y + (small ? 8 : 22),
                   {.font = font::medium,
                    .size = small ? 12.0 : 14.0,
                    .color = account_.error.empty() ? accent() : theme::color::bad,
                    .width = width - 16,
                    .align = Align::CENTER,
                    .anchorX = 0.5});
}

void Rizidi::drawLink(double y, const std::string& text, const std::string& mode) {
    theme::ScreenRect screen = theme::screen();
    Ref<Label> label = kit::label(account_.form, text, screen.centerX, y + 18,
                                  {.font = font::medium, .size = 14, .color = accent(), .centred = true});
    kit::tapArea(
        account_.form, screen.centerX - 130, y, 260, 36,
        [this, mode] {
            if (account_.busy) return;
            account_.error.clear();
            if (mode != account_.mode) account_.info.clear();
            account_.mode = mode;
            account_.step = 1;
            render();
        },
        label);
}

// So that the field at `y` can be seen above the keyboard; 0 = back.
void Rizidi::slideTo(double y) {
    if (!account_.form) return;
    theme::ScreenRect screen = theme::screen();
    double to = y > 0 ? std::min(0.0, screen.top + screen.height * 0.36 - y) : 0;
    engine::cancelMotions(account_.form);
    engine::move(account_.form, {.y = to}, {.time = 180, .easing = engine::ease::outQuad});
}

void Rizidi::submitAccount() {
    if (account_.busy) return;
    for (const Ref<engine::TextField>& field : std::vector(account_.fields))
        if (field) field->blur();
    std::map<std::string, std::string>& typed = account_.values;
    auto refuse = [this](const char* why) {
        account_.error = why;
        render();
    };
    if (account_.mode == "register" && account_.step == 1) {
        if (account::checkNick(typed["nick"])) return refuse("A nickname is 3 to 16 letters, digits or _.");
        if (!looksLikeEmail(typed["email"])) return refuse("That email doesn't look right.");
        account_.step = 2;
        return refuse("");
    }
    if (account_.mode == "register" && typed["password"] != typed["again"])
        return refuse("The two passwords are not the same.");
    account_.busy = true;
    account_.info.clear();
    refuse("");
    auto done = here([this, mode = account_.mode](const net::Error& error) { accountAnswered(mode, error); });
    if (account_.mode == "register")
        net::register_(typed["nick"], typed["email"], typed["password"], done);
    else if (account_.mode == "reset")
        net::resetPassword(typed["email"], done);
    else
        net::login(typed["who"], typed["password"], done);
}

void Rizidi::accountAnswered(const std::string& mode, const net::Error& error) {
    account_.busy = false;
    if (error == "offline") return enter(State::OFFLINE, error);
    if (!error.empty()) return enter(State::SIGN_IN, look::errorText(error));
    if (mode == "reset") {
        account_.mode = "login";
        account_.info =
            "Check your inbox for the reset link. After choosing a new password, sign in once with your email.";
        account_.values["who"] = account_.values["email"];
        account_.values["password"].clear();
        return enter(State::SIGN_IN);
    }
    account_ = {};
    enter(State::CONNECTING);
    afterSignIn();
}

} // namespace game::online
