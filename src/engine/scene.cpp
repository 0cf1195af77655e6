// Which scene is shown, which are kept, which are on their way out; and the frame around all running code, at whose
// end what was removed is destroyed.
#include "engine/scene.h"

#include "engine/app.h"
#include "engine/inside.h"
#include "engine/shapes.h"
#include "engine/time.h"

#include <algorithm>
#include <deque>
#include <utility>

namespace engine {

// ---- values

Value::Value(const Params& value) : data_(std::make_shared<const Params>(value)) {}

// The readers don't convert: a value of another type, or a missing one, gives the fallback.
bool Value::truth(bool otherwise) const {
    const bool* value = std::get_if<bool>(&data_);
    return value ? *value : otherwise;
}

double Value::number(double otherwise) const {
    const double* value = std::get_if<double>(&data_);
    return value ? *value : otherwise;
}

int Value::whole(int otherwise) const {
    const double* value = std::get_if<double>(&data_);
    // Cuts off the fraction, so 2.9 gives 2 and -2.9 gives -2. NaN fails both comparisons and
    // gives the fallback, as does a number beyond 32 bits.
    return value && *value >= INT32_MIN && *value <= INT32_MAX ? int(*value) : otherwise;
}

std::string Value::text(const std::string& otherwise) const {
    const std::string* value = std::get_if<std::string>(&data_);
    return value ? *value : otherwise;
}

const Value::List& Value::list() const {
    // Shared and static, so that the returned reference stays valid when there is no list.
    static const List none;
    const List* value = std::get_if<List>(&data_);
    return value ? *value : none;
}

const Params& Value::record() const {
    static const Params none;
    auto* value = std::get_if<std::shared_ptr<const Params>>(&data_);
    return value ? **value : none;
}

void Value::call() const {
    auto* function = std::get_if<std::function<void()>>(&data_);
    if (function && *function) (*function)();
}

const Value& Params::operator[](const std::string& name) const {
    // An unknown name reads as an empty value, so callers can go straight on to number() or text()
    // with their fallback.
    static const Value missing;
    auto found = values_.find(name);
    return found == values_.end() ? missing : found->second;
}

// ---- scenes

class Stage {
public:
    // A scene or overlay from its building to its destruction. Removal only sets a mark, because
    // code of this very scene may be running; settle() acts on it later.
    struct Loaded {
        std::string name;
        std::unique_ptr<Scene> scene;
        Ref<Group> view;
        bool removed = false; // destroyed when the running event has returned
        // find() passes over such an entry, so a scene can leave to a fresh copy of itself.
        bool leaving = false; // to be removed as soon as the next one stands
        bool overlay = false;
        // The id of the view stands for the scene wherever something needs an owner.
        uint64_t owner() const { return view.id(); }
    };

    void enter(const std::string& name, const Params& params, bool leave);
    void remove(const std::string& name);
    void removeHidden();
    void overlay(const std::string& name, const Params& params);
    void closeOverlay(scenes::Closing closing, double milliseconds);
    Loaded* find(const std::string& name);
    Loaded* owner(uint64_t id);
    void settle(); // destroys what was removed and opens the overlay whose turn it is
    void forget(); // all but the definitions and the hook

    std::map<std::string, std::function<std::unique_ptr<Scene>()>> makers;
    std::map<std::string, std::string> samples;
    std::function<void(const scenes::Change&, const std::function<void()>&)> hook;
    std::map<std::string, std::any> variables;
    Loaded* current = nullptr;
    Loaded* open = nullptr; // the overlay
    bool unseen = false;    // no tap lands before the coming scene's first picture ...
    double heldUntil = 0;   // ... nor before this time, which a scene has asked for

private:
    struct Asked {
        scenes::Change change;
        uint64_t asker; // the scene that it will lie over
    };
    Loaded& build(const scenes::Change& change, Group& layer);
    void show(Loaded& entry, const Params& params);
    void hide(Loaded& entry);
    void perform(const scenes::Change& change, bool leave);
    void performOverlay(const scenes::Change& change);
    void pass(const scenes::Change& change, const std::function<void()>& go);
    void destroy(Loaded& entry);
    void event(Loaded& entry, const char* what, const std::function<void()>& work);
    Group& layer(Ref<Group>& group, size_t place);
    Loaded* asking(); // the scene whose `create` is running, or the shown one

    // Held by pointer, so that `current`, `open` and building_ stay valid while the vector grows
    // or shrinks around them.
    std::vector<std::unique_ptr<Loaded>> loaded_;
    std::vector<Loaded*> building_; // innermost last
    std::deque<Asked> asked_;
    Ref<Group> scenes_, overlays_;
    Ref<Object> ground_; // takes the touches below an overlay
    uint64_t shows_ = 0; // counts what was shown, so that an outer change notices that an inner one came after it
    // Set when a scene couldn't be built and no other was shown meanwhile; settle() then lets the
    // current one stay.
    bool failed_ = false;
    // The overlay is moving out: a second close is ignored, and a scene change leaves it to its
    // timer.
    bool closing_ = false;
    // Events sent by settle() end in a Running of their own, which would start settle() again in
    // the middle of its loop.
    bool settling_ = false;
};

namespace {

Stage& theStage() {
    static Stage& it = *new Stage; // outlives every timer and object
    return it;
}

// The scene whose code runs now, or 0. The depth counts nested Running objects; what was removed
// has to wait until it is back at 0.
uint64_t runningOwner = 0;
int runningDepth = 0;

} // namespace

Stage::Loaded* Stage::find(const std::string& name) {
    // Newest first, so that of two with one name the later is found. An entry can be found while
    // its `create` still runs.
    for (auto entry = loaded_.rbegin(); entry != loaded_.rend(); ++entry)
        if ((*entry)->name == name && !(*entry)->removed && !(*entry)->leaving) return entry->get();
    return nullptr;
}

Stage::Loaded* Stage::owner(uint64_t id) {
    for (auto& entry : loaded_)
        if (entry->owner() == id) return entry.get();
    return nullptr;
}

Stage::Loaded* Stage::asking() {
    // An overlay being built is passed over: what it asks for counts as asked by the scene below
    // it.
    for (auto entry = building_.rbegin(); entry != building_.rend(); ++entry)
        if (!(*entry)->overlay) return *entry;
    return current;
}

void Stage::forget() {
    // No willHide or destroy is sent here: the scenes are dropped without a word. Definitions,
    // samples and the hook stay.
    for (auto& entry : loaded_) entry->scene->view_ = nullptr;
    loaded_.clear();
    asked_.clear();
    variables.clear();
    current = open = nullptr;
    closing_ = false;
    unseen = false;
    heldUntil = 0;
}

Group& Stage::layer(Ref<Group>& group, size_t place) {
    if (!group) {
        auto made = std::make_unique<Group>();
        group = *made;
        // The place is limited to the number of children, so the overlay layer can also be made on
        // an empty stage.
        stage().insert(std::move(made), std::min(place, stage().count()));
    }
    return *group;
}

void Stage::event(Loaded& entry, const char* what, const std::function<void()>& work) {
    // The result is dropped, so a handler that fails doesn't hold up the steps that follow it.
    inside::call(entry.owner(), entry.name + ": " + what, work);
}

// What `create` throws leaves nothing of the scene behind and reaches the caller.
Stage::Loaded& Stage::build(const scenes::Change& change, Group& layer) {
    auto maker = makers.find(change.name);
    if (maker == makers.end()) throw std::runtime_error("there is no scene \"" + change.name + "\"");
    auto made = std::make_unique<Loaded>();
    Loaded& entry = *made;
    entry.name = change.name;
    entry.overlay = change.overlay;
    entry.scene = maker->second();
    entry.view = layer.add<Group>();
    // Hidden until its turn, so a half-built scene is never drawn.
    entry.view->visible = false;
    entry.scene->name_ = change.name;
    entry.scene->params_ = change.params;
    entry.scene->view_ = entry.view;
    // Listed before `create` runs, so that calls made in there find the scene and its owner.
    loaded_.push_back(std::move(made));
    building_.push_back(&entry);
    // Set by hand and not through inside::call, which would keep the exception from the caller.
    uint64_t before = std::exchange(runningOwner, entry.owner());
    try {
        entry.scene->create(change.params);
    } catch (...) {
        runningOwner = before;
        building_.pop_back();
        entry.removed = true;
        // With no view_ left, settle() erases the entry without sending it hide or destroy events.
        entry.scene->view_ = nullptr;
        inside::endOwner(entry.owner());
        if (entry.view) entry.view->remove();
        throw;
    }
    runningOwner = before;
    building_.pop_back();
    return entry;
}

void Stage::hide(Loaded& entry) {
    event(entry, "willHide", [&] { entry.scene->willHide(); });
    // The view is tested again because the handler before may have removed it.
    if (entry.view) entry.view->visible = false;
    event(entry, "didHide", [&] { entry.scene->didHide(); });
}

// Replaces the shown scene. `current` changes before any handler runs, so handlers already see the
// new one. Entering the scene that is already shown hides it and shows it again, with all four
// events.
void Stage::show(Loaded& entry, const Params& params) {
    uint64_t mine = ++shows_;
    Loaded* before = std::exchange(current, &entry);
    failed_ = false;
    inside::dropFingers();
    if (before) inside::dropFocus(!before->removed && !before->leaving);
    // An overlay goes with the scene it lies over.
    if (open && !closing_) open->removed = true;
    if (before) hide(*before);
    // Say this change is number 5 and the old scene's willHide enters a third scene: that one
    // becomes 6 and is shown in full, and this one stops here with its view still hidden.
    if (shows_ == mine) event(entry, "willShow", [&] { entry.scene->willShow(params); });
    if (shows_ != mine) return;
    if (entry.view) entry.view->visible = true;
    event(entry, "didShow", [&] { entry.scene->didShow(params); });
}

void Stage::perform(const scenes::Change& change, bool leave) {
    // Asked before building starts, while the innermost scene under construction is still the one
    // that wants to leave.
    Loaded* left = leave ? asking() : nullptr;
    if (left) left->leaving = true;
    uint64_t before = shows_;
    Loaded* entry = find(change.name);
    // An overlay of the same name doesn't count as the scene, so a separate one is built.
    if (!entry || entry == open) {
        try {
            entry = &build(change, layer(scenes_, 0));
        } catch (...) {
            // If nothing else was shown, the leaving scene is still on screen and stays. Otherwise
            // it has been replaced and goes.
            if (left) (shows_ == before ? left->leaving = false : left->removed = true);
            failed_ = shows_ == before;
            throw;
        }
        // While it was being built it may have left already.
        if (shows_ != before) entry = nullptr;
    }
    if (entry) show(*entry, change.params);
    // Only now, with the next one standing. The pointer is still good, since settle() waits for
    // the outermost Running to end.
    if (left) left->removed = true;
}

// Through the game's hook. From here to the first picture of what comes no tap lands, or a quick second one would
// pay twice; also when the hook lets the change wait, drops it, or throws.
void Stage::pass(const scenes::Change& change, const std::function<void()>& go) {
    if (inside::left()) return;
    unseen = true;
    heldUntil = 0;
    // A shared pointer to nothing still calls its deleter when the last copy goes. The copies live
    // in guardedGo, so this happens after the change is done, when the hook drops it, and when
    // something throws. Taps return with a frame after that.
    std::shared_ptr<void> release(nullptr, [](void*) {
        eachFrame(
            [](double) {
                theStage().unseen = false;
                return false;
            },
            Owner::NONE);
    });
    auto guardedGo = [go, release] { go(); };
    release.reset();
    if (hook) {
        // The change happens when the hook calls guardedGo, which it may keep for later; if it
        // never does, the scene stays as it is.
        hook(change, guardedGo);
    } else {
        guardedGo();
    }
}

void Stage::enter(const std::string& name, const Params& params, bool leave) {
    scenes::Change change{name, params};
    // Captures copies, because the hook may hold on to this beyond the caller's arguments.
    pass(change, [=, this] { perform(change, leave); });
}

void Stage::remove(const std::string& name) {
    if (Loaded* entry = find(name)) entry->removed = true;
}

void Stage::removeHidden() {
    // Scenes still being built are spared along with the shown one and the overlay, since their
    // `create` is on the call stack.
    for (auto& entry : loaded_)
        if (entry.get() != current && entry.get() != open &&
            std::find(building_.begin(), building_.end(), entry.get()) == building_.end())
            entry->removed = true;
}

void Stage::overlay(const std::string& name, const Params& params) {
    Loaded* below = asking();
    scenes::Change change{name, params, true};
    // Opens at once only when nothing is being built, open or waiting; otherwise it queues, which
    // keeps overlays in the order they were asked for.
    if (building_.empty() && !open && asked_.empty()) {
        pass(change, [=, this] { performOverlay(change); });
    } else {
        // The asker is noted because by the time this comes up another scene may be shown.
        asked_.push_back({change, below ? below->owner() : 0});
    }
}

void Stage::performOverlay(const scenes::Change& change) {
    inside::dropFingers();
    inside::dropFocus(true);
    Group& above = layer(overlays_, 1);
    // An unseen sheet that answers true to touches and taps, so they don't reach the scene below.
    // It goes in before the overlay's view and so lies beneath it.
    auto ground = std::make_unique<Rect>(8000, 8000);
    ground->visible = false;
    ground->takesWhenHidden = true;
    ground->onTouch([](const Touch&) { return true; });
    ground->onTap([](const Tap&) { return true; });
    // Taken before the move, after which `ground` is empty.
    Ref<Object> kept = *ground;
    above.insert(std::move(ground), above.count());
    Loaded* entry = nullptr;
    uint64_t before = shows_;
    try {
        entry = &build(change, above);
    } catch (...) {
        if (kept) kept->remove();
        throw;
    }
    ground_ = kept;
    open = entry;
    closing_ = false;
    entry->view->visible = true;
    // The events below are still sent; settle() then hides and destroys it.
    if (shows_ != before) entry->removed = true; // it has left the scene below while it was being built
    event(*entry, "willShow", [&] { entry->scene->willShow(change.params); });
    event(*entry, "didShow", [&] { entry->scene->didShow(change.params); });
}

void Stage::closeOverlay(scenes::Closing closing, double milliseconds) {
    if (!open || closing_) return;
    // Without a view there is nothing to move, so it goes at once, as with a time of 0.
    if (closing == scenes::Closing::AT_ONCE || milliseconds <= 0 || !open->view) {
        open->removed = true;
        return;
    }
    closing_ = true;
    Target gone;
    if (closing == scenes::Closing::FADE) gone.alpha = 0;
    if (closing == scenes::Closing::SLIDE_DOWN) gone.y = open->view->y + app::screen().height;
    // A motion still running on the view, such as its entrance, would work against this one.
    cancelMotions(open->view);
    move(open->view, gone, {.time = milliseconds, .easing = ease::inQuad, .owner = Owner::NONE});
    // The id and not the pointer, because the overlay may be destroyed before the timer fires;
    // owner() then finds nothing.
    uint64_t id = open->owner();
    after(
        milliseconds,
        [this, id] {
            if (Loaded* entry = owner(id)) entry->removed = true;
        },
        Owner::NONE);
}

void Stage::destroy(Loaded& entry) {
    // Hidden while still `current` or `open`, so its handlers run with the state they know. The
    // pointers are cleared afterwards, before the entry is freed.
    if (&entry == current || &entry == open) hide(entry);
    if (&entry == current) current = nullptr;
    if (&entry == open) {
        open = nullptr;
        closing_ = false;
        if (ground_) ground_->remove();
    }
    event(entry, "destroy", [&] { entry.scene->destroy(); });
    // After the destroy event, so that whatever its handler still started under this owner ends
    // too.
    inside::endOwner(entry.owner());
    if (entry.view) entry.view->remove();
}

void Stage::settle() {
    if (settling_) return;
    settling_ = true;
    // Starts over after each step, because the events sent can mark, add or queue more. Removals
    // come first, so a waiting overlay opens only when no marked entry is left.
    while (true) {
        // The scene that removed itself stays when the one it wanted to enter couldn't be built.
        if (failed_ && current) current->removed = false;
        failed_ = false;
        auto gone = std::find_if(loaded_.begin(), loaded_.end(), [](auto& entry) { return entry->removed; });
        if (gone != loaded_.end()) {
            // Taken out of the list before its events run: they may change the vector, and lookups
            // no longer find it.
            std::unique_ptr<Loaded> entry = std::move(*gone);
            loaded_.erase(gone);
            if (entry->scene->view_) destroy(*entry);
            continue;
        }
        if (open || asked_.empty()) break;
        Asked next = std::move(asked_.front());
        asked_.pop_front();
        // Dropped, not delayed, when the shown scene isn't the one that asked.
        if (next.asker != (current ? current->owner() : 0)) continue; // the scene that asked has been left
        // Guarded, because building an overlay can throw and there is no caller here to catch it.
        inside::call(0, "overlay " + next.change.name,
                     [&] { pass(next.change, [=, this] { performOverlay(next.change); }); });
    }
    settling_ = false;
}

// ---- running code

namespace {

// Goes one way, from left to right, until startOver() sets it back. From LEFT on inside::call
// refuses to run anything.
enum { PLAYING, LEAVING, EXITING, LEFT } phase = PLAYING;

void exitIfAsked() {
    if (phase != LEAVING || runningDepth > 0) return;
    // Set before the event, since code run by it may come back here when its Running ends.
    phase = EXITING;
    inside::event(app::Event::EXIT);
    phase = LEFT;
}

// While one of these lives, code of the game runs. What it removes is destroyed when the outermost one ends.
class Running {
public:
    explicit Running(uint64_t owner) : before_(std::exchange(runningOwner, owner)) { ++runningDepth; }
    ~Running() {
        // The outer owner is back before anything else happens. Then the order matters: settling
        // sends the last events and removes views, sweeping follows, and leaving the app comes
        // last.
        runningOwner = before_;
        if (--runningDepth > 0) return;
        theStage().settle();
        inside::sweep();
        exitIfAsked();
    }
    // A copy would lower the depth twice for one raise.
    Running(const Running&) = delete;

private:
    uint64_t before_;
};

} // namespace

namespace inside {

Ended call(uint64_t owner, const std::string& what, const std::function<void()>& work) {
    if (left()) return Ended::GONE;
    Running running(owner);
    bool gone = false;
    bool well = app::guarded(what, [&] {
        try {
            work();
        } catch (const Gone&) {
            gone = true;
        }
    });
    return gone ? Ended::GONE : well ? Ended::WELL : Ended::FAILED;
}

void leave() {
    if (phase == PLAYING) phase = LEAVING;
    // Inside running code this does nothing yet; the outermost Running calls it again when it
    // ends.
    exitIfAsked();
}

bool left() { return phase == LEFT; }

uint64_t ownerNow() { return runningOwner; }

uint64_t ownerOf(const Object& object) {
    // Walks up to the nearest view of a loaded scene or overlay; 0 when the object belongs to
    // none.
    for (const Object* at = &object; at; at = at->parent())
        if (theStage().owner(at->id())) return at->id();
    return 0;
}

bool tapsHeld() { return !left() && (theStage().unseen || clock::running() < theStage().heldUntil); }

void startOver() {
    forgetTimers();
    forgetFingers();
    forgetRequests();
    forgetSounds();
    forgetCalls();
    // Before the stage is cleared, so that no scene is left holding a view_ that is going away.
    theStage().forget();
    stage().clear();
    sweep();
    // Last, so that after an exit inside::call still refuses code while things are torn down.
    phase = PLAYING;
}

} // namespace inside

// ---- what the game calls. A change that comes from no callback, such as the first scene, is an event of its own.

namespace scenes {

// Defining a name again replaces the maker; scenes already built keep running as they are.
void define(const std::string& name, std::function<std::unique_ptr<Scene>()> make, const std::string& sample) {
    theStage().makers[name] = std::move(make);
    theStage().samples[name] = sample;
}

std::string sample(const std::string& name) {
    auto found = theStage().samples.find(name);
    return found == theStage().samples.end() ? "" : found->second;
}

bool defined(const std::string& name) { return theStage().makers.contains(name); }

// In alphabetical order, as the map keeps them.
std::vector<std::string> names() {
    std::vector<std::string> all;
    for (const auto& [name, sample] : theStage().samples)
        if (sample != NO_SCREEN) all.push_back(name);
    return all;
}

void enter(const std::string& name, const Params& params) {
    // Keeps the present owner and only raises the depth. Called from a handler, settling waits for
    // that handler to end; called from outside, it happens as this function returns.
    Running running(runningOwner);
    theStage().enter(name, params, false);
}

void leaveTo(const std::string& name, const Params& params) {
    Running running(runningOwner);
    theStage().enter(name, params, true);
}

void remove(const std::string& name) {
    Running running(runningOwner);
    theStage().remove(name);
}

void removeHidden() {
    Running running(runningOwner);
    theStage().removeHidden();
}

void overlay(const std::string& name, const Params& params) {
    Running running(runningOwner);
    theStage().overlay(name, params);
}

void closeOverlay(Closing closing, double milliseconds) {
    Running running(runningOwner);
    theStage().closeOverlay(closing, milliseconds);
}

// Still true while the overlay fades or slides out; false from the moment it is marked, before it
// is destroyed.
bool overlayOpen() { return theStage().open && !theStage().open->removed; }

// Each call replaces the time set before, and the next scene change or overlay resets it to 0.
void holdTaps(double milliseconds) { theStage().heldUntil = clock::running() + milliseconds; }

const std::string& current() {
    static const std::string none;
    return theStage().current ? theStage().current->name : none;
}

// A scene that is leaving or removed gives null, even if its view is still on the stage.
Ref<Group> view(const std::string& name) {
    Stage::Loaded* entry = theStage().find(name);
    return entry ? entry->view : nullptr;
}

// Belongs to no scene, so the contents last through scene changes until startOver().
std::map<std::string, std::any>& variables() { return theStage().variables; }

void setChangeHook(std::function<void(const Change&, const std::function<void()>&)> hook) {
    theStage().hook = std::move(hook);
}

} // namespace scenes
} // namespace engine
