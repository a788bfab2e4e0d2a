/*
 * Keeps the results of steps in folders named by a hash. Get hashes the tools and the inputs, and
 * on a miss lets `make` fill a ".part" folder under a lock, which a rename then turns into the
 * result. Each Get renews the time of its result, and Trim goes by that time.
 */
#include "tools/content/Cache.h"
#include <cstdlib>
#include <fcntl.h>
#include <glib.h>
#include <stdexcept>
#include <sys/file.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

std::string HashOfTexts(const std::vector<std::string>& texts) {
    GChecksum* sum = g_checksum_new(G_CHECKSUM_SHA256);
    for (const std::string& text : texts) {
        const uint64_t length = text.size();  // so that "ab", "c" differs from "a", "bc"
        g_checksum_update(sum, reinterpret_cast<const guchar*>(&length), sizeof length);
        g_checksum_update(sum, reinterpret_cast<const guchar*>(text.data()), gssize(length));
    }
    // Half of the 64 hex digits, so 128 bits, make the name.
    std::string hash(g_checksum_get_string(sum), 32);
    g_checksum_free(sum);
    return hash;
}

/// Held until its end, or the end of the process.
class CacheLock {
public:
    // The lock belongs to the opened file, and each CacheLock opens its own, so threads of one
    // process exclude each other too. Without O_CLOEXEC a child program could inherit the file and
    // keep the lock held.
    explicit CacheLock(const fs::path& path) : file(open(path.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0666)) {
        if (file < 0 || flock(file, LOCK_EX) != 0) throw std::runtime_error(path.string() + " cannot be locked");
    }
    CacheLock(const CacheLock&) = delete;
    ~CacheLock() { close(file); }

private:
    int file;
};

}

Cache::Cache(const std::string& tools)
    : folder(fs::path(g_get_user_cache_dir()) / "playhouse/content"), toolsHash(HashOfTexts({tools})) {
    fs::create_directories(folder);
}

fs::path Cache::Get(const std::vector<std::string>& inputs, const std::function<void(const fs::path&)>& make) const {
    const std::string key = HashOfTexts({toolsHash, HashOfTexts(inputs)});
    const fs::path result = folder / key, unfinished = folder / (key + ".part"), lockFile = folder / (key + ".lock");
    if (!fs::exists(result)) {
        CacheLock lock(lockFile);
        // Another build may have finished the result while this one waited for the lock.
        if (!fs::exists(result)) {
            // A step that threw or was killed may have left files here.
            fs::remove_all(unfinished);
            fs::create_directory(unfinished);
            make(unfinished);
            fs::rename(unfinished, result);
        }
        fs::remove(lockFile);  // only now: whoever comes later finds the result and needs no lock
    }
    fs::last_write_time(result, fs::file_time_type::clock::now());
    return result;
}

void Cache::Trim() const {
    const auto limit = fs::file_time_type::clock::now() - std::chrono::weeks(2);
    std::error_code gone;  // another build may be trimming, too
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        // An entry that has vanished sets `gone` and is passed over.
        if (entry.last_write_time(gone) >= limit || gone) continue;
        const fs::path doomed = entry.path().string() + ".old";  // half a result must never be found
        fs::rename(entry, doomed, gone);
        fs::remove_all(doomed, gone);
    }
}
