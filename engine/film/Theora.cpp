#include "engine/film/Theora.h"
#include <algorithm>
#include <cstdint>
#include <cstring>
#include <theora/theoradec.h>
#include <utility>

namespace engine {

struct Theora::Reader {
    std::shared_ptr<const Bytes> file;
    size_t place = 0;
    ogg_sync_state pages{};
    ogg_stream_state film{};  // one of the file's streams; the others are its sound
    th_info info{};
    th_comment comment{};
    th_setup_info* setup = nullptr;
    th_dec_ctx* decoder = nullptr;
    ogg_packet first{};  // the first picture: only it tells that the heads are over
    bool hasFirst = false, hasEnded = false;

    explicit Reader(std::shared_ptr<const Bytes> file) : file(std::move(file)) {
        ogg_sync_init(&pages);
        th_info_init(&info);
        th_comment_init(&comment);
        if (ReadHeads() && IsOfSaneSize()) decoder = th_decode_alloc(&info, setup);
    }
    ~Reader() {
        th_decode_free(decoder);
        th_setup_free(setup);
        th_comment_clear(&comment);
        th_info_clear(&info);
        ogg_stream_clear(&film);
        ogg_sync_clear(&pages);
    }

    bool NextPage(ogg_page& page) {
        while (ogg_sync_pageout(&pages, &page) != 1) {  // damaged ones are skipped
            const size_t count = std::min<size_t>(file->size() - place, 1 << 16);
            if (count == 0) return false;
            std::memcpy(ogg_sync_buffer(&pages, static_cast<long>(count)), file->data() + place, count);
            ogg_sync_wrote(&pages, static_cast<long>(count));
            place += count;
        }
        return true;
    }

    /// False at the end, and where something is missing.
    bool NextPacket(ogg_packet& packet) {
        for (;;) {
            const int got = ogg_stream_packetout(&film, &packet);
            if (got > 0 && packet.e_o_s) hasEnded = true;
            if (got != 0) return got > 0;
            ogg_page page;
            if (!NextPage(page)) return false;
            if (ogg_page_serialno(&page) == film.serialno) ogg_stream_pagein(&film, &page);
        }
    }

    bool FindFilm() {
        ogg_page page;
        while (NextPage(page) && ogg_page_bos(&page)) {  // each stream begins with such a page
            ogg_stream_init(&film, ogg_page_serialno(&page));
            ogg_stream_pagein(&film, &page);
            ogg_packet packet;
            if (ogg_stream_packetout(&film, &packet) == 1 && th_decode_headerin(&info, &comment, &setup, &packet) > 0)
                return true;
            ogg_stream_clear(&film);
        }
        return false;
    }

    bool ReadHeads() {
        if (!FindFilm()) return false;
        while (NextPacket(first)) {
            const int got = th_decode_headerin(&info, &comment, &setup, &first);
            if (got < 0) return false;
            if (got == 0) return hasFirst = true;
        }
        return false;
    }

    /// A damaged head must not take all memory.
    bool IsOfSaneSize() const {
        return info.pic_width > 0 && info.pic_height > 0 && info.frame_width <= 4096 && info.frame_height <= 4096 &&
               info.fps_numerator > 0 && info.fps_denominator > 0;
    }
};

Theora::Theora(std::shared_ptr<const Bytes> file) : reader(std::make_unique<Reader>(std::move(file))) {}
Theora::~Theora() = default;

int Theora::Width() const { return reader->decoder ? static_cast<int>(reader->info.pic_width) : 0; }
int Theora::Height() const { return reader->decoder ? static_cast<int>(reader->info.pic_height) : 0; }
double Theora::Rate() const {
    return reader->decoder ? double(reader->info.fps_numerator) / reader->info.fps_denominator : 0;
}

int Theora::CountPictures() {
    if (!reader->decoder) return 0;
    int count = std::exchange(reader->hasFirst, false) ? 1 : 0;
    for (ogg_packet packet; reader->NextPacket(packet);) ++count;
    return count;
}

bool Theora::HasEnded() const { return reader->hasEnded; }

bool Theora::Next() {
    ogg_packet packet = reader->first;
    return reader->decoder && (std::exchange(reader->hasFirst, false) || reader->NextPacket(packet)) &&
           th_decode_packetin(reader->decoder, &packet, nullptr) >= 0;
}

std::vector<std::byte> Theora::Pixels(std::vector<std::byte> pixels) const {
    th_ycbcr_buffer planes;
    if (!reader->decoder || th_decode_ycbcr_out(reader->decoder, planes) != 0) return {};
    const int width = Width(), height = Height();
    const int left = static_cast<int>(reader->info.pic_x),
              top = static_cast<int>(reader->info.pic_y);  // the frame is padded to blocks
    const int shrinksX = reader->info.pixel_fmt != TH_PF_444, shrinksY = reader->info.pixel_fmt == TH_PF_420;

    pixels.resize(static_cast<size_t>(width) * height * 4);
    auto* to = reinterpret_cast<uint8_t*>(pixels.data());
    auto clamped = [](int value) { return static_cast<uint8_t>(std::clamp(value >> 8, 0, 255)); };
    for (int row = height - 1; row >= 0; --row) {
        const int y = top + row;
        const uint8_t* luma = planes[0].data + y * planes[0].stride + left;
        const uint8_t* blue = planes[1].data + (y >> shrinksY) * planes[1].stride;
        const uint8_t* red = planes[2].data + (y >> shrinksY) * planes[2].stride;
        for (int x = 0; x < width; ++x, to += 4) {
            const int light = 298 * (luma[x] - 16) + 128;
            const int b = blue[(left + x) >> shrinksX] - 128, r = red[(left + x) >> shrinksX] - 128;
            to[0] = clamped(light + 409 * r);
            to[1] = clamped(light - 100 * b - 208 * r);
            to[2] = clamped(light + 516 * b);
            to[3] = 255;
        }
    }
    return pixels;
}

}
