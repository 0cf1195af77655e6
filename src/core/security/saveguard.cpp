/*
 * Signs a save with an HMAC under the installation's key and compares the two later, in steps.
 * seal puts the signature into an encrypted .sig file beside the save; step sums up the save piece
 * by piece and, at its end, reads that file and compares. Both leave their result in the one
 * verdict that status returns.
 */
#include "core/security/saveguard.h"

#include "core/security/crypto.h"
#include "core/security/keyring.h"
#include "core/security/securefile.h"
#include "engine/base/files.h"

#include <fstream>

namespace game::security::saveguard {

static Status verdict = Status::UNSIGNED;

Status status() { return verdict; }

struct Check::Reading {
    std::string save;
    std::ifstream file;
    crypto::Hmac sum{keyring::key()};
    std::string piece = std::string(1 << 20, '\0');
    std::string copy = {};
    std::ofstream unfinished = {};
};

static std::string unfinished(const std::string& copy) { return copy + ".unfinished"; }

Check::Check(const std::string& save, const std::string& copy)
    : reading(new Reading{
          .save = save, .file = std::ifstream(engine::files::path(save), std::ios::binary), .copy = copy}) {
    if (!copy.empty() && reading->file.is_open())
        reading->unfinished.open(engine::files::path(unfinished(copy)), std::ios::binary);
}
Check::~Check() {
    // After a successful rename there is nothing left to remove; otherwise this clears away the
    // partial copy.
    if (!reading->copy.empty()) engine::files::remove(unfinished(reading->copy));
}

// A call reads at most 1 MiB. A save of 2.5 MiB is answered on the third call, one of exactly 1
// MiB on the second, which reads nothing and meets the end. No call may follow the answer, as the
// sum gives its result once.
std::optional<Status> Check::step() {
    Reading& r = *reading;
    if (!r.file.is_open()) return verdict = Status::MISSING;
    r.file.read(r.piece.data(), std::streamsize(r.piece.size()));
    r.sum.add({r.piece.data(), size_t(r.file.gcount())});
    if (r.unfinished.is_open()) r.unfinished.write(r.piece.data(), r.file.gcount());
    if (r.file) return std::nullopt;
    auto [signature, info] = securefile::read(r.save + ".sig");
    if (info.status == securefile::SecureFileInfo::MISSING) {
        if (r.file.eof()) securefile::write(r.save + ".sig", crypto::hex(r.sum.result())); // all of it was read
        return verdict = Status::UNSIGNED;
    }
    // A read that broke off before the end must not pass as a match, hence the question for eof.
    bool good = r.file.eof() && signature && crypto::equal(crypto::hex(r.sum.result()), *signature);
    if (good && r.unfinished.is_open()) {
        // Closing writes out what is still buffered, so a full disk shows before the older copy is
        // replaced.
        r.unfinished.close();
        if (r.unfinished.good()) engine::files::rename(unfinished(r.copy), r.copy);
    }
    return verdict = good ? Status::OK : Status::TAMPERED;
}

Status verify(const std::string& save) {
    Check check(save);
    while (true)
        if (std::optional<Status> answer = check.step()) return *answer;
}

bool seal(const std::string& save) {
    std::optional<std::string> data = engine::files::read(save);
    if (!data || !securefile::write(save + ".sig", crypto::sign(keyring::key(), *data))) return false;
    verdict = Status::OK;
    return true;
}

} // namespace game::security::saveguard
