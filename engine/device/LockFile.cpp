#include "engine/device/LockFile.h"
#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include "engine/device/FileError.h"

namespace engine {

// `flock` belongs to the open file: it also excludes a second `LockFile` of this process, and the system
// drops it when its holder is killed.

LockFile::LockFile(const std::string& path)
    : path(path), descriptor(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666)) {
    if (descriptor < 0) ThrowFileError("Failed to open file! " + path);
}

LockFile::~LockFile() { close(descriptor); }

void LockFile::Lock() {
    while (flock(descriptor, LOCK_EX | LOCK_NB) != 0) {
        if (errno == EWOULDBLOCK) throw LockBusy("Cannot lock file " + path + ": somebody else holds it");
        if (errno != EINTR) ThrowFileError("lock", path);
    }
}

void LockFile::Unlock() {
    if (flock(descriptor, LOCK_UN) != 0) ThrowFileError("unlock", path);
}

}
