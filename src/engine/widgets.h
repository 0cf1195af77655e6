// What a phone offers beside drawing: text fields, alerts, the photo picker, the share sheet. The engine draws them
// itself, so they look and behave the same everywhere and tests can drive them.
#pragma once

#include "engine/text.h"
#include "engine/touch.h"

namespace engine {

namespace inside {
enum class EditKey;
void dropFocus(bool withEvents);
} // namespace inside

enum class Keyboard { TEXT, NUMBER, PHONE, EMAIL };

struct FieldOptions {
    std::string placeholder, text;
    std::string font;
    double size = 14;
    Color color = WHITE;
    Align align = Align::LEFT;
    Keyboard keyboard = Keyboard::TEXT;
    bool hidden = false; // dots in place of letters
    bool noEmoji = false;
    bool several = false; // a box of several lines that scrolls in itself
    size_t most = 0;      // characters; 0 = what anybody may want to write
};

// A field is an object like any other: it scrolls, fades and is covered with the rest. It draws no ground of its
// own.
class TextField : public Object {
public:
    TextField(double width, double height, FieldOptions options = {});
    ~TextField() override; // sends no event

    const std::string& text() const;
    void setText(const std::string& text); // sends no event
    size_t length() const;                 // characters
    std::string shown() const;             // its text, dots for a hidden one, or the placeholder when it is empty
    void focus();
    void blur();
    bool focused() const;

    std::function<void()> onBegan;
    std::function<bool(const std::string& next)> onEdit; // before an edit takes hold; false refuses it
    std::function<void(const std::string& text)> onChanged;
    std::function<void()> onSubmitted; // the keyboard's return key, in a field of one line
    std::function<void()> onEnded;     // lost the keyboard

    Property<double> w, h;
    Box bounds() const override;
    void setSize(double width, double height) override;
    void draw(Canvas& canvas) const override;
    bool hit(Point own) const override;

    // What the keyboard does; `inside` passes it on to the field that has the focus.
    void insert(const std::string& typed);
    void press(inside::EditKey key, bool selecting);
    void compose(const std::string& unfinished); // by an input method
    Box caretOnScreen() const;

private:
    friend void inside::dropFocus(bool withEvents);
    std::string line() const; // what is drawn of the text, with what an input method is still making
    size_t toShown(size_t at) const;
    size_t fromShown(size_t at) const;
    TextStyle style() const;
    Point origin(const std::string& text) const;
    size_t placeAt(Point screen) const;
    void follow();
    void moveCaret(size_t to, bool selecting);
    bool replace(size_t from, size_t to, const std::string& with);
    bool touched(const Touch& touch);
    bool tapped(const Tap& tap);
    void tell(const std::function<void()>& listener);

    struct State;
    std::unique_ptr<State> state_;
};

namespace device {

// One or two buttons; `answer` gets the index of the one that was tapped. Texts are shown as given.
void alert(const std::string& title, const std::string& text, const std::vector<std::string>& buttons,
           std::function<void(size_t index)> answer = {});

// Lets the player choose a picture, which is then copied to `file` in the documents. The scene that asked may be
// gone when the answer comes.
void pickPhoto(const std::string& file, std::function<void(bool chosen)> answer);

bool share(const std::string& text); // false: this machine can't
bool askForReview();
bool askForStorage();
bool openLink(const std::string& address); // http and https only
void vibrate();

// What was asked of the machine, and prepared answers: for scripts and tests.
struct Request {
    std::string kind; // "alert", "photo", "share", "review", "storage", "link", "vibrate"
    std::string text;
};
const std::vector<Request>& requests();
void answerPhotos(const std::string& path);     // the next choices take this file; "" = cancelled
void answer(const std::string& kind, bool can); // what `share`, `askForReview` ... say from now on

} // namespace device
} // namespace engine
