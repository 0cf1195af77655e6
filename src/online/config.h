// What the online features may use, and where they find it. The addresses and the key are settings of whoever runs
// the services (tools/backend/README.md): DATABASE_URL, STORAGE_BUCKET, API_KEY, IDENTITY_URL, TOKEN_URL and
// STORAGE_URL.
#pragma once

#include <cstddef>
#include <cstdint>

namespace game::online::config {

inline constexpr int SAVE_SLOTS = 3; // in the cloud, for each account
inline constexpr int64_t MAX_SAVE_BYTES =
    31457280;                              // as they travel, packed; a career of eighty years has 13 million
inline constexpr int SAVE_CHUNKS = 80;     // that they take at most
inline constexpr size_t MESSAGE_MAX = 300; // bytes
inline constexpr double SEND_GAP = 1500;   // milliseconds between two messages
inline constexpr double POLL_OPEN = 3000,
                        POLL_LIST = 8000; // milliseconds between two looks at a conversation, at the chats

inline constexpr const char* SETUP = "tools/backend/README.md"; // tells how the services are set up

// What every online operation answers until the settings name the services.
inline constexpr const char* NOT_CONNECTED = "This game isn't connected to a server yet. Everything else plays on.";

// What the server says about saves that it doesn't take: the account has too many, or all players together.
inline constexpr const char *NO_ROOM = "There is no room for it in the cloud. Delete another save there first.",
                            *CLOUD_FULL =
                                "The cloud is full and takes no new saves for now. Yours is safe on this phone.";

} // namespace game::online::config
