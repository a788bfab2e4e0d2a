#include "engine/audio/Vorbis.h"
#include <algorithm>
#include <cstring>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {

namespace {

/// An open file in memory, in the form that the library reads.
struct VorbisFile {
    const Bytes& bytes;
    size_t place = 0;
    OggVorbis_File file{};
    bool isOpen = false;

    explicit VorbisFile(const Bytes& bytes) : bytes(bytes) {
        isOpen = ov_open_callbacks(this, &file, nullptr, 0, {Read, Seek, nullptr, Tell}) == 0;
    }
    VorbisFile(const VorbisFile&) = delete;
    ~VorbisFile() { if (isOpen) ov_clear(&file); }

    static size_t Read(void* to, size_t size, size_t count, void* source) {
        auto& self = *static_cast<VorbisFile*>(source);
        const size_t taken = std::min(size * count, self.bytes.size() - self.place);
        if (taken) std::memcpy(to, self.bytes.data() + self.place, taken);
        self.place += taken;
        return taken / size;
    }
    static int Seek(void* source, ogg_int64_t offset, int from) {
        auto& self = *static_cast<VorbisFile*>(source);
        const auto size = static_cast<ogg_int64_t>(self.bytes.size());
        const ogg_int64_t target = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? static_cast<ogg_int64_t>(self.place) : size);
        if (target < 0 || target > size) return -1;
        self.place = static_cast<size_t>(target);
        return 0;
    }
    static long Tell(void* source) { return static_cast<long>(static_cast<VorbisFile*>(source)->place); }
};

}

bool Vorbis::IsWhole(const Bytes& file) {
    const char mark[] = {'O', 'g', 'g', 'S'};
    auto equal = [](std::byte a, char b) { return a == static_cast<std::byte>(b); };
    const auto page = std::find_end(file.begin(), file.end(), std::begin(mark), std::end(mark), equal);
    const auto left = static_cast<size_t>(file.end() - page);
    if (left < 27) return false;
    const size_t pieces = std::to_integer<size_t>(page[26]);
    if (left < 27 + pieces) return false;
    size_t size = 27 + pieces;
    for (size_t i = 0; i < pieces; ++i) size += std::to_integer<size_t>(page[static_cast<ptrdiff_t>(27 + i)]);
    const bool isLast = (page[5] & std::byte{4}) != std::byte{};
    return isLast && left >= size;
}

Vorbis::Head Vorbis::ReadHead(const Bytes& bytes) {
    VorbisFile source(bytes);
    if (!source.isOpen) return {};
    const vorbis_info* info = ov_info(&source.file, 0);
    const int64_t samples = ov_pcm_total(&source.file, 0), tenMinutes = int64_t{600} * info->rate;
    if (samples <= 0 || samples > tenMinutes) return {};       // a damaged length must not take all memory
    return {info->channels, static_cast<int>(info->rate), samples};
}

std::vector<int16_t> Vorbis::Decode(const Bytes& bytes) {
    const Head head = ReadHead(bytes);
    std::vector<int16_t> values(static_cast<size_t>(head.samples * head.channels));
    VorbisFile source(bytes);
    char* to = reinterpret_cast<char*>(values.data());
    char* const end = to + values.size() * sizeof(int16_t);
    while (to < end) {                     // it comes in short pieces
        int part = 0;
        const long got = ov_read(&source.file, to, static_cast<int>(std::min<ptrdiff_t>(end - to, 1 << 20)), 0, 2, 1, &part);
        if (got == OV_HOLE) continue;      // a damaged stretch is left out
        if (got <= 0 || part != 0) break;
        to += got;
    }
    return values;
}

}
