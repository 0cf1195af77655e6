// What the island shows of the career, and what the phone notifies its owner of.
#pragma once

#include "phone/home/store.h"
#include "ui/iphone/phone.h"

namespace game::phone::home {

std::vector<ui::island::PhoneActivity> activities(const store::Figures& figures, std::function<void()> openMusic);

std::vector<ui::iphone::Notification> notifications(const store::Figures& figures); // that may be shown

} // namespace game::phone::home
