#include "engine/device/FileStream.h"
#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>
#include "engine/core/Log.h"
#include "engine/device/FileError.h"

namespace engine {

FileStream::FileStream(const std::string& path, FileMode mode) : path(path) {
    int flags = mode == FileMode::Read ? O_RDONLY : mode == FileMode::ReadWrite ? O_RDWR : O_RDWR | O_CREAT | O_TRUNC;
    descriptor = open(path.c_str(), flags | O_CLOEXEC, 0666);
    if (descriptor < 0) ThrowFileError(mode == FileMode::Create ? "create" : "open", path);
    if (struct stat about; fstat(descriptor, &about) != 0 || !S_ISDIR(about.st_mode)) return;
    close(descriptor);  // to be read only, a folder opens too, and seems to be endless
    errno = EISDIR;
    ThrowFileError("open", path);
}

FileStream::FileStream(FileStream&& other) noexcept
    : path(std::move(other.path)), descriptor(std::exchange(other.descriptor, -1)) {}

FileStream& FileStream::operator=(FileStream&& other) noexcept {
    std::swap(path, other.path);
    std::swap(descriptor, other.descriptor);
    return *this;
}

FileStream::~FileStream() {
    try {
        Close();
    } catch (const FileError& error) {
        Log::Error(error.what());
    }
}

int FileStream::Read(std::span<std::byte> to) {
    size_t most = std::min<size_t>(to.size(), 1 << 30);
    while (true) {
        ssize_t count = read(descriptor, to.data(), most);
        if (count >= 0) return static_cast<int>(count);
        if (errno != EINTR) ThrowFileError("read", path);
    }
}

Bytes FileStream::ReadWhole() {
    Bytes content(static_cast<size_t>(Length()));
    size_t filled = 0;
    while (int count = Read(std::span(content).subspan(filled))) filled += static_cast<size_t>(count);
    content.resize(filled);
    return content;
}

void FileStream::Write(std::span<const std::byte> from) {
    while (!from.empty()) {
        ssize_t count = write(descriptor, from.data(), from.size());
        if (count >= 0) from = from.subspan(static_cast<size_t>(count));
        else if (errno != EINTR) ThrowFileError("write", path);
    }
}

int64_t FileStream::Seek(int64_t offset, SeekFrom from) {
    int64_t position = lseek(descriptor, offset,
                             from == SeekFrom::Begin     ? SEEK_SET
                             : from == SeekFrom::Current ? SEEK_CUR
                                                         : SEEK_END);
    if (position < 0) ThrowFileError("seek in", path);
    return position;
}

int64_t FileStream::Position() const { return const_cast<FileStream*>(this)->Seek(0, SeekFrom::Current); }

int64_t FileStream::Length() const {
    auto* self = const_cast<FileStream*>(this);
    int64_t position = Position(), length = self->Seek(0, SeekFrom::End);
    self->Seek(position);
    return length;
}

void FileStream::SetLength(int64_t length) {
    if (ftruncate(descriptor, length) != 0) ThrowFileError("resize", path);
}

void FileStream::Flush() {
    if (fsync(descriptor) != 0 && errno != EINVAL) ThrowFileError("flush", path);  // EINVAL: a device, not a file
}

void FileStream::Close() {
    int open = std::exchange(descriptor, -1);
    if (open >= 0 && close(open) != 0 && errno != EINTR) ThrowFileError("close", path);
}

}
