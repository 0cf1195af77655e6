// The sheet on which the player edits a profile of one of the social apps: picture, banner, name and bio.
//
//     profile_editor::open(view(), {.picture = "twitter3.jpg", .banner = "x_banner3.jpg", .bioMax = 160,
//                                   .name = name, .bio = bio, .onSave = [=](auto name, auto bio) { ... }});
//
// Pictures are stored at once; name and bio are handed to the caller when the player saves.
#pragma once

#include "ui/theme.h"

#include <functional>
#include <string>

namespace engine {
class TextField;
}

namespace game::ui::profile_editor {

struct Draft {
    std::string name, bio;
};

struct Options {
    std::string picture, banner;          // files of the documents; an app without a banner names none
    std::string fallback = "nophoto.jpg"; // shown as long as there is no picture
    size_t bioMax = 150;                  // characters
    std::string appName = "profile";
    Color accent{0.11, 0.63, 0.95};
    std::string title = "Edit profile";
    std::string name, bio; // what the fields start with
    std::string namePlaceholder;
    std::string nameLabel = "Name", bioLabel = "Bio", bannerLabel = "banner";
    std::function<void(const std::string& name, const std::string& bio)> onSave;
    std::function<void()> onClose; // cancelled
    // A picture was changed or removed: open the sheet again with these texts.
    std::function<void(const Draft& draft)> onReopen;
};

struct Sheet {
    Ref<Group> group;
    Ref<engine::TextField> nameField, bioBox;
    void close() const; // calls nobody
};
Sheet open(Group& parent, const Options& options);

} // namespace game::ui::profile_editor
