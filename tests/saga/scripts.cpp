// The stories' scripts: their texts, the way through a scene, a shot's times, and all chapters read by a strict
// colleague.
#include "saga/film/clock.h"
#include "saga/film/compile.h"
#include "saga/film/validate.h"
#include "saga/runner.h"
#include "saga/text.h"

#include <gtest/gtest.h>

using namespace game;
using namespace game::saga;
using nlohmann::json;

namespace {

std::string english(const json& text) { return text::pick(text); }

// more is pasted in right after the set, so it has to begin with a comma, as in ,"tail":0.
film::CompiledShot compiled(const char* timeline, const char* more = "") {
    return film::compile(
        json::parse(R"({"id":"a","set":"black")" + std::string(more) + R"(,"timeline":)" + timeline + "}"),
        english);
}

// Both functions hold the map by reference, so it must outlive the runner that uses the host.
// Setting a flag to no value erases it, which makes the map's size the number of flags that are
// set.
StoryHost host(std::map<std::string, std::string>& flags, bool replay = false) {
    return {.replay = replay,
            .resolve = english,
            .get =
                [&](const std::string& flag) {
                    auto found = flags.find(flag);
                    return found == flags.end() ? std::nullopt : std::optional(found->second);
                },
            .set =
                [&](const std::string& flag, const std::optional<std::string>& value) {
                    if (value)
                        flags[flag] = *value;
                    else
                        flags.erase(flag);
                }};
}

} // namespace

TEST(StoryTexts, AreChosenByLanguageAndFilled) {
    json pair = json::array({"Hello, {player}", "Cześć, {player}"});
    text::StoryTokens tokens{{"player", "Wade"}, {"artist:rival", "Ember"}};
    EXPECT_EQ(text::resolve(pair, 1, tokens), "Hello, Wade");
    EXPECT_EQ(text::resolve(pair, 2, tokens), "Cześć, Wade");
    // A text that isn't a pair serves each language. A token without a value stays as written, and
    // {artist rival}, with a space, isn't taken for a token.
    EXPECT_EQ(text::resolve("{rank} {artist:rival} {artist rival}", 2, tokens), "{rank} Ember {artist rival}");
    EXPECT_EQ(text::pick(json(3)), "");
    // Repeated tokens are listed each time they occur, and a brace that is never closed is left
    // out.
    EXPECT_EQ(text::tokens("{a} {b} {a} {"), (std::vector<std::string>{"a", "b", "a"}));
}

TEST(StoryScripts, OfAllChaptersAreSound) {
    film::validate::ValidateOptions strict{.polish = true};
    strict.speakers = {"player", "mom", "sibling", "bestie", "mentor",     "cellmate", "parole",   "manager",
                       "exec",   "ar",  "love",    "boss",   "journalist", "landlord", "stranger", "cop"};
    // A copy, made before the artists' roles are known; the loop below therefore adds them to both
    // sets. The full name, surname and city can stand in a text but can't speak.
    strict.tokens = strict.speakers;
    strict.tokens->insert({"fullname", "surname", "city"});
    for (const char* role : {"feature", "labelmate", "rival", "festival", "idol"})
        for (auto* names : {&*strict.speakers, &*strict.tokens}) names->insert(std::string("artist:") + role);

    std::map<std::string, const json*> all;
    std::vector<int> numbers;
    for (const json* chapter : scenes::all()) {
        numbers.push_back((*chapter)["chapter"]);
        // Pointers into the chapters' own JSON, not copies, so the chapters must stay loaded while
        // this map is used.
        for (const auto& [id, scene] : (*chapter)["scenes"].items()) all[id] = &scene;
    }
    EXPECT_EQ(numbers, (std::vector{1, 2, 5}));
    // Fetched one by one by id. get answers nullptr for an id it doesn't know, which the
    // ASSERT_TRUE below catches before the scene is dereferenced.
    for (const char* lab : {"lab_sets", "lab_puppets", "lab_camera"}) all[lab] = scenes::get(lab);
    std::map<std::string, std::vector<size_t>> cues;
    for (const auto& [id, scene] : all) {
        ASSERT_TRUE(scene) << id;
        EXPECT_EQ(film::validate::film(id, *scene, strict), std::vector<std::string>());
        // A step is an array with its operation first. For a shot the second element is the shot
        // itself, and the size of its timeline is the number of cues.
        for (const json& step : (*scene)["steps"])
            if (step[0] == "shot") cues[id].push_back(step[1]["timeline"].size());
    }
    // Needs the whole collection at once, because a flag read in one scene may be written in
    // another.
    EXPECT_EQ(film::validate::flags(all).unwritten, std::vector<std::string>());
    // One number for each shot: this scene has seven, and the first holds 17 cues. Adding or
    // removing a cue in the script means changing the number here.
    EXPECT_EQ(cues["c01_notice"], (std::vector<size_t>{17, 4, 5, 3, 3, 5, 3}));
    EXPECT_EQ(cues["c02_arrest"], (std::vector<size_t>{21, 24, 10, 12, 4, 3, 3, 11, 1}));
    EXPECT_EQ(cues["c05_viral"], (std::vector<size_t>{28, 22, 29}));
    EXPECT_EQ(cues["lab_puppets"], std::vector<size_t>{46});
    EXPECT_EQ(scenes::get("c03_any"), nullptr);
    // The chapter's number in an id has two digits, so c1 belongs to none.
    EXPECT_EQ(scenes::chapterOf("c1_notice"), std::nullopt);
}

TEST(StoryScripts, TellTheirFaults) {
    struct Case {
        const char *steps, *problem;
    };
    // Steps are counted from 1. In the third case the goto in step 2 always returns to step 1, so
    // the end in step 3 can't be reached.
    for (const Case& test :
         {Case{"[]", "x: no steps"},
          {R"([["goto","a"]])", "x #1: no label a"},
          {R"([["label","a"],["goto","a"],["end"]])", "x #3: unreachable step end"},
          {R"([["dance"],["end"]])", "x #1: unknown operation dance"},
          {R"([["decide",[{"label":"One"}]],["end"]])", "x #1: a decision needs two or three options"},
          {R"([["effects",[{"op":"luck"}]],["end"]])", "x #1: unknown effect luck"},
          {R"([["shot",{"id":"s","set":"street"}],["end"]])", "x #1 (shot s): unknown set street"},
          {R"([["shot",{"id":"s","set":"cell","timeline":[[0,"mom:say","Hi"]]}],["end"]])",
           "x #1 (shot s): EN: mom say at 0.0 s is not on the screen"}}) {
        // The fault only has to be among those found, since a broken script may give rise to
        // others beside it.
        auto found = film::validate::film("x", json{{"steps", json::parse(test.steps)}});
        EXPECT_TRUE(std::ranges::find(found, test.problem) != found.end()) << test.problem;
    }
}

TEST(StoryRunner, FollowsDecisionsAndWritesNothingInAReplay) {
    // Staying sets a to "2" and jumps over the shot "near" to the label far. There the condition
    // leads on to "here" and the shot "far"; if it fails, the next step is the shot "lost".
    json scene = json::parse(R"({"steps": [["decide", [{"label": "Stay", "set": {"b": "1", "a": "2"},
        "effects": [{"op": "cash", "amount": 1}], "jump": "far"}, {"label": "Go"}]],
        ["shot", {"id": "near"}], ["end"], ["label", "far"], ["if", {"flag": "a", "is": "2"}, "here"],
        ["shot", {"id": "lost"}], ["label", "here"], ["shot", {"id": "far"}]]})");
    for (bool replay : {false, true}) {
        std::map<std::string, std::string> flags;
        Runner runner("x", scene, host(flags, replay));
        EXPECT_EQ(runner.advance().options, (std::vector<std::string>{"Stay", "Go"}));
        // A decision blocks the way until it is answered, and an answer outside the options is
        // refused. Options are counted from 1, so 1 is "Stay".
        EXPECT_THROW(runner.advance(), ScriptError);
        EXPECT_THROW(runner.choose(3), ScriptError);
        runner.choose(1);
        RunnerAction effects = runner.advance();
        EXPECT_EQ(effects.op, RunnerAction::EFFECTS);
        // The effects are handed out in a replay too, marked as such, and it is up to whoever
        // receives them to leave them undone.
        EXPECT_EQ(effects.replay, replay);
        // In a replay the flag a was never written, so the condition fails and the way leads to
        // "lost".
        EXPECT_EQ((*runner.advance().shot)["id"], replay ? "lost" : "far");
        EXPECT_EQ(flags.size(), replay ? 0u : 2u);
        if (!replay) {
            // The steps run out without an end of their own, which counts as the end. After that
            // the runner may still be asked and answers NOTHING.
            EXPECT_EQ(runner.advance().op, RunnerAction::END);
            EXPECT_EQ(runner.advance().op, RunnerAction::NOTHING);
        }
    }
    std::map<std::string, std::string> flags;
    json loop = json::parse(R"({"steps": [["label", "a"], ["goto", "a"]]})");
    // A loop without a shot or a decision would never return from advance, so it has to throw.
    EXPECT_THROW(Runner("x", loop, host(flags)).advance(), ScriptError);
}

TEST(StoryShots, GiveEveryCueItsTime) {
    auto shot =
        compiled(R"([[0.4, "narrate", "123456789012345678901234567890"], ["after", "sfx", "click", {"gap": 0.3}],
                             ["with", "wait", 2], [9, "nonsense"], ["after", "title", "A"]])");
    // The 30 characters are given 2 seconds: 0.4 + 2 + 0.3 gives 2.7 for the sound. The wait
    // starts with it and lasts until 4.7, where the title begins. The unknown verb is reported but
    // leaves no event and doesn't move the cues after it.
    std::vector<double> times;
    for (const film::FilmEvent& event : shot.events) times.push_back(event.t);
    EXPECT_EQ(times.size(), 4u);
    EXPECT_NEAR(times[1], 2.7, 1e-9);
    EXPECT_NEAR(times[2], 2.7, 1e-9);
    EXPECT_NEAR(times[3], 4.7, 1e-9);
    EXPECT_NEAR(shot.duration, 4.7 + 2.8 + 0.6, 1e-9);
    EXPECT_EQ(shot.problems, std::vector<std::string>{"a: cue 4: unknown verb nonsense"});

    // At 140 beats a minute, every second beat is 0.857 seconds apart, and 8 seconds hold 9.33
    // such steps, so 9 events.
    EXPECT_EQ(compiled(R"([[0, "beat", "bob", {"bpm": 140, "every": 2, "dur": 8}]])").events.size(), 9u);
    // Beats of 0.4286 seconds go into this duration a hair less than 48 times. Simply cutting off
    // the fraction would lose the last one.
    EXPECT_EQ(compiled(R"([[0, "beat", "kick", {"bpm": 140, "dur": 20.57142857}]])").events.size(), 48u);
    // The first line lasts from 1 to 3 seconds, and the second begins at 2.5, which is the moment
    // that is reported.
    EXPECT_EQ(compiled(R"([[1, "narrate", "a", {"dur": 2}], [2.5, "narrate", "b", {"dur": 1.5}]])").problems,
              std::vector<std::string>{"a: two lines at once around 2.5 s"});
    EXPECT_EQ(compiled("[]", R"(,"tail":0,"cast":{"mom":{}})").duration, 0);
}

TEST(StoryClock, HandsOutWhatIsDueOnce) {
    struct Event {
        double t;
    };
    // The two events at 0 share a time and must both come. The clock jumps to 5, goes back to 1
    // and then runs to 11, so it passes 5 twice, yet that event is handed out once.
    film::FilmClock<Event> clock({{0}, {0}, {5}, {6}});
    std::vector<double> seen;
    auto see = [&](const Event& event) { seen.push_back(event.t); };
    clock.advance(0, see);
    clock.seek(5);
    clock.advance(0, see);
    clock.seek(1);
    clock.advance(10, see);
    EXPECT_EQ(seen, (std::vector<double>{0, 0, 5, 6}));
    // (1 - cos(π / 4)) / 2 is 0.1464. An easing with an unknown name leaves the value as it is.
    EXPECT_NEAR(film::ease("inOutSine", 0.25), 0.1464, 1e-4);
    EXPECT_EQ(film::ease("nothing", 0.3), 0.3);

    double x = 3;
    film::TweenList list;
    // Before its start at 2 the tween doesn't touch x, not even to set it to from. At 4 it is
    // halfway, at 5, and at 9 it is past its end, so it sets exactly 10 and leaves the list.
    list.add({.apply = [&](double value) { x = value; }, .from = 0, .to = 10, .t0 = 2, .dur = 4});
    list.update(1);
    EXPECT_EQ(x, 3);
    list.update(4);
    EXPECT_EQ(x, 5);
    list.update(9);
    EXPECT_EQ(x, 10);
    EXPECT_EQ(list.count(), 0u);

    // A later move of the same thing ends the long one before it: a camera that closes in doesn't jump back.
    auto move = [&](double to, double t0, double dur) {
        // from is the value of x when the move is added, and of tells the list which moves concern
        // the same thing.
        list.add({.apply = [&](double value) { x = value; }, .from = x, .to = to, .t0 = t0, .dur = dur, .of = &x});
    };
    move(50, 0, 100);
    list.update(10);
    // x is 14 by now, a tenth of the way from 10 to 50. If the long move went on beside this one,
    // it would put x at 18 at second 20, and one tween would remain in the list.
    move(90, 10, 2);
    list.update(20);
    EXPECT_EQ(x, 90);
    EXPECT_EQ(list.count(), 0u);
}
