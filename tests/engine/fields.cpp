#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/shapes.h"
#include "engine/widgets.h"
#include "player.h"

#include <fstream>

using namespace engine;
using inside::EditKey;

TEST(Fields, TakeAnyScriptAndLoseWholeCharacters) {
    Player player;
    Ref<TextField> field = stage().add<TextField>(200, 30, FieldOptions{.placeholder = "name"});
    field->x = 150, field->y = 100;
    EXPECT_TRUE(player.sees("name"));
    for (const char* text : {"Жанна", "夜のバス", "حافلة", "Zoë"}) {
        player.type("name", text);
        EXPECT_EQ(field->text(), text);
    }
    player.type("name", "a👩‍🎤");
    inside::pressed(EditKey::BACKSPACE);
    EXPECT_EQ(field->text(), "a");
    inside::pressed(EditKey::LEFT);
    inside::typed("\xff");
    EXPECT_EQ(field->text(), "\uFFFDa") << "broken bytes must not get into a save";
}

TEST(Fields, KeepTheRulesOfTheirOptions) {
    Player player;
    struct Case {
        FieldOptions options;
        const char *typed, *expected;
    };
    for (const Case& c :
         {Case{{.most = 4}, "Zoë is in", "Zoë "}, Case{{.keyboard = Keyboard::NUMBER}, "12a,5", "12,5"},
          Case{{.noEmoji = true}, "hi 🎤!", "hi !"}, Case{{}, "two\nlines", "two lines"},
          Case{{.several = true}, "two\nlines", "two\nlines"}}) {
        Ref<TextField> field = stage().add<TextField>(200, 60, c.options);
        field->focus();
        inside::typed(c.typed);
        EXPECT_EQ(field->text(), c.expected);
        field->remove();
    }
}

TEST(Fields, EndAPastedBook) {
    Player player;
    Ref<TextField> field = stage().add<TextField>(200, 30, FieldOptions{.placeholder = "search"});
    player.type("search", std::string(10000, 'x'));
    EXPECT_EQ(field->length(), 200u);
}

TEST(Fields, TellWhatHappensAndNothingWhenTheCodeActs) {
    Player player;
    std::string told;
    auto make = [&](const char* name, double y) {
        Ref<TextField> field = stage().add<TextField>(200, 30, FieldOptions{.placeholder = name});
        field->x = 150, field->y = y;
        std::string own = name;
        field->onBegan = [&told, own] { told += own + "+"; };
        field->onEnded = [&told, own] { told += own + "-"; };
        field->onSubmitted = [&told, own] { told += own + "."; };
        field->onChanged = [&told](const std::string& text) { told += text; };
        return field;
    };
    Ref<TextField> a = make("A", 100), b = make("B", 200);
    player.type("A", "x").type("B", "y").submit();
    EXPECT_EQ(told, "A+xA-B+yB.");
    a->onEdit = [](const std::string& next) { return next.size() < 3; };
    player.type("x", "abc");
    EXPECT_EQ(a->text(), "x") << "the edit was refused";
    told.clear();
    a->setText("code");
    b->focus();
    b->remove();
    inside::typed("nobody hears this");
    EXPECT_EQ(told, "A-B+");
}

TEST(Devices, AnswerWhatTheTestPrepared) {
    Player player;
    int chosen = -1, photos = 0;
    device::alert("DELETE?", "This can't be undone.", {"CANCEL", "DELETE"},
                  [&](size_t index) { chosen = int(index); });
    player.wait();
    EXPECT_TRUE(player.sees("This can't be undone."));
    player.tap("DELETE");
    EXPECT_EQ(chosen, 1);
    EXPECT_FALSE(player.sees("DELETE"));
    device::pickPhoto("me.jpg", [&](bool chosen) { photos += chosen ? 10 : 1; });
    player.wait();
    std::string source = std::filesystem::temp_directory_path() / "a photo";
    std::ofstream(source) << "photo";
    device::answerPhotos(source);
    device::pickPhoto("me.jpg", [&](bool chosen) { photos += chosen ? 10 : 1; });
    player.wait();
    EXPECT_EQ(photos, 11);
    EXPECT_EQ(files::read("me.jpg"), "photo");
    EXPECT_FALSE(device::openLink("file:///etc/passwd"));
    EXPECT_EQ(device::requests().back().text, "file:///etc/passwd");
}
