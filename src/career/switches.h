// The switches of features that lower ones ask for, too. Each feature raises its own once its tables are there, in
// its schema.
#pragma once

namespace game {

namespace artist::schema {
inline bool enabled = false; // the charts lead to its articles
}
namespace business::schema {
inline bool enabled = false; // it keeps the terms of contracts
}
namespace goggle::schema {
inline bool enabled = false; // it keeps what a reputation is made of
}
namespace strategy::schema {
inline bool enabled = false; // it keeps the teasers that streams begin with
}
namespace streams::schema {
inline bool enabled = false; // videos bring popularity by their audience
}

} // namespace game
