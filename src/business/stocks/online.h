// The market of other players' companies isn't built yet: nobody is signed in to it.
#pragma once

#include <functional>

namespace game::db {
class Connection;
}

namespace game::stocks::online {

enum class Answer { SIGN_IN, OFFLINE };

inline void load(db::Connection&, int, const std::function<void(Answer)>& answer) { answer(Answer::SIGN_IN); }
inline void weekly(db::Connection&, int, int /* abs */) {}

} // namespace game::stocks::online
