// Encrypted files and the signature of the save.
#include "core/security/crypto.h"
#include "core/security/keyring.h"
#include "core/security/saveguard.h"
#include "core/security/securefile.h"
#include "engine/base/files.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace game::security;
namespace files = engine::files;

TEST(Crypto, MatchesPublishedValues) {
    // RFC 4231, test cases 2 and 6; the second has a key longer than a block.
    EXPECT_EQ(crypto::sign("Jefe", "what do ya want for nothing?"),
              "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
    EXPECT_EQ(crypto::sign(std::string(131, '\xaa'), "Test Using Larger Than Block-Size Key - Hash Key First"),
              "60e431591ee0b67f0d8a26aacbf5b77f8e0bc6213728c5140546040f0ee37f54");
}

TEST(Crypto, OnlyTheKeyOpensAnUnchangedText) {
    std::string text(33, 'x'), data = crypto::encrypt("key", text);
    EXPECT_EQ(data.size(), 52u + 33);
    EXPECT_NE(data, crypto::encrypt("key", text));
    EXPECT_EQ(crypto::decrypt("key", data).plain, text);
    EXPECT_EQ(crypto::decrypt("yek", data).failure, "authentication failed");
    for (size_t i : {4u, 30u, 60u}) {
        std::string changed = data;
        changed[i] ^= 1;
        EXPECT_EQ(crypto::decrypt("key", changed).failure, "authentication failed");
    }
    EXPECT_EQ(crypto::decrypt("key", data.substr(0, 51)).failure, "too short");
    EXPECT_EQ(crypto::decrypt("key", "?" + data).failure, "bad magic");
}

struct Guard : testing::Test {
    std::string folder = testing::TempDir() + "guard-test";
    Guard() {
        std::filesystem::remove_all(folder);
        files::setFolder("documents", folder);
        keyring::setProvider(nullptr);
    }
    ~Guard() override { std::filesystem::remove_all(folder); }
};

TEST_F(Guard, TellsWhetherTheSaveWasChanged) {
    using saveguard::Status;
    EXPECT_EQ(saveguard::verify(), Status::MISSING);
    EXPECT_FALSE(saveguard::seal());
    files::write("data.db", "a career");
    EXPECT_EQ(saveguard::verify(), Status::UNSIGNED);
    EXPECT_EQ(saveguard::verify(), Status::OK);
    EXPECT_EQ(files::read("data.db.sig")->size(), 116u);
    keyring::setProvider(nullptr); // the next start works the key out again
    EXPECT_EQ(saveguard::verify(), Status::OK);
    files::write("data.db", "a richer career");
    EXPECT_EQ(saveguard::verify(), Status::TAMPERED);
    EXPECT_TRUE(saveguard::seal());
    EXPECT_EQ(saveguard::verify(), Status::OK);
    std::string signature = *files::read("data.db.sig");
    signature.back() ^= 1;
    files::write("data.db.sig", signature);
    EXPECT_EQ(saveguard::verify(), Status::TAMPERED);
}

TEST_F(Guard, PlainFilesOfOlderVersionsAreRead) {
    files::write("old.txt", "hi");
    EXPECT_EQ(securefile::read("old.txt").text, "hi");
    EXPECT_EQ(securefile::read("old.txt").info.status, securefile::SecureFileInfo::PLAINTEXT);
    EXPECT_TRUE(securefile::write("old.txt", ""));
    EXPECT_EQ(securefile::read("old.txt").text, "");
    EXPECT_EQ(securefile::read("none.txt").info.status, securefile::SecureFileInfo::MISSING);
}
