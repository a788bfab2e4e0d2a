/*
 * Encodes pictures as Theora and interleaves them with a finished sound file. The constructor
 * makes the head pages, each Add converts a picture to planes of brightness and colour and hands
 * it to the encoder, and the finished Ogg pages pile up in memory with their times. Write ends the
 * stream and merges both lists of pages by time into one file, so it comes once, after the last
 * Add.
 */
#include "tools/content/FilmFile.h"
#include <algorithm>
#include <cstring>
#include <fstream>
#include <stdexcept>
#include <theora/theoraenc.h>
#include <vector>
#include "tools/content/WholeFile.h"

namespace {

/// A piece of an Ogg file, with the moment at which all of it has been played.
struct Page {
    double time;
    std::string bytes;
};

std::string BytesOf(const ogg_page& page) {
    return std::string(reinterpret_cast<char*>(page.header), size_t(page.header_len)) +
           std::string(reinterpret_cast<char*>(page.body), size_t(page.body_len));
}

/// The first page is the head, heads and sound follow.
std::vector<Page> PagesOf(const std::string& path) {
    const std::string bytes = ReadFile(path);
    ogg_sync_state pages;
    ogg_sync_init(&pages);
    std::memcpy(ogg_sync_buffer(&pages, long(bytes.size())), bytes.data(), bytes.size());
    ogg_sync_wrote(&pages, long(bytes.size()));
    std::vector<Page> result;
    int rate = 1;
    for (ogg_page page; ogg_sync_pageout(&pages, &page) == 1;) {
        // The first head of a Vorbis stream has its sample rate at byte 12. It is read before the
        // first division below.
        if (result.empty()) std::memcpy(&rate, page.body + 12, sizeof rate);  // as the format's head says
        // Vorbis counts positions in samples: 96000 at a rate of 48000 is 2 seconds. A page on
        // which no packet ends has position -1, so its time is just below zero and it is not held
        // back in the merge.
        result.push_back({double(ogg_page_granulepos(&page)) / rate, BytesOf(page)});
    }
    ogg_sync_clear(&pages);
    return result;
}

}

struct FilmFile::Encoder {
    int width, height;
    th_info info;
    th_enc_ctx* context = nullptr;
    ogg_stream_state stream;
    std::vector<Page> pages;
    // So many pages at the front of `pages` hold heads; Write puts them before all pictures.
    size_t heads = 0;
    // `frame` points into these, so they must keep their size once the constructor has set them
    // up.
    std::vector<uint8_t> planes[3];
    th_ycbcr_buffer frame;
    bool isFirst = true;
    int sinceStart = 0;

    Encoder(int width, int height, int rate) : width(width), height(height) {
        th_info_init(&info);
        info.pic_width = uint32_t(width), info.pic_height = uint32_t(height);
        // Theora codes whole blocks of 16 pixels, so sizes are rounded up: a height of 540 becomes
        // 544. Convert fills the extra rows and columns, and players crop them by the pic sizes.
        info.frame_width = uint32_t(width + 15) & ~15u, info.frame_height = uint32_t(height + 15) & ~15u;
        info.fps_numerator = uint32_t(rate), info.fps_denominator = 1;
        info.aspect_numerator = info.aspect_denominator = 1;
        info.colorspace = TH_CS_UNSPECIFIED;
        info.pixel_fmt = TH_PF_420;
        info.quality = 44;
        // The low 6 bits of a position count the pictures since the last key frame, which limits
        // their distance to 64.
        info.keyframe_granule_shift = 6;
        context = th_encode_alloc(&info);
        if (!context) throw std::runtime_error("no film can be of this size");
        ogg_stream_init(&stream, 1);
        for (int i = 0; i < 3; ++i) {
            // The two colour planes have half the width and height, as 4:2:0 demands.
            frame[i].width = int(info.frame_width) >> (i > 0), frame[i].height = int(info.frame_height) >> (i > 0);
            frame[i].stride = frame[i].width;
            planes[i].resize(size_t(frame[i].width) * frame[i].height);
            frame[i].data = planes[i].data();
        }
        th_comment comment;
        th_comment_init(&comment);
        ogg_packet packet;
        while (th_encode_flushheader(context, &comment, &packet) > 0) {
            ogg_stream_packetin(&stream, &packet);
            if (pages.empty()) TakePages(true);  // the first one stands alone, so that readers know at once what it is
        }
        // Flushed, so that the first picture begins on a new page and `heads` counts nothing but
        // heads.
        TakePages(true);
        heads = pages.size();
        th_comment_clear(&comment);
    }
    ~Encoder() {
        ogg_stream_clear(&stream);
        th_encode_free(context);
        th_info_clear(&info);
    }

    // With `all` even a page that is not full is closed; otherwise packets wait in the stream
    // until a page is worth sending.
    void TakePages(bool all) {
        ogg_page page;
        while (all ? ogg_stream_flush(&stream, &page) : ogg_stream_pageout(&stream, &page))
            pages.push_back({th_granule_time(context, ogg_page_granulepos(&page)), BytesOf(page)});
    }

    void Convert(const Image& picture) {
        // From a picture 960 wide, a film 720 wide leaves out 120 columns on each side. The
        // picture must be at least as large as the film.
        const int left = (picture.width - width) / 2;
        auto pixel = [&](int x, int y) {
            // Beyond the edge the last row or column is repeated, which costs less to encode than
            // a hard border.
            return picture.pixels[size_t(std::min(y, height - 1)) * picture.width + left + std::min(x, width - 1)];
        };
        for (int y = 0; y < frame[0].height; ++y)
            for (int x = 0; x < frame[0].width; ++x) {
                const uint32_t p = pixel(x, y);
                const int r = p >> 16 & 255, g = p >> 8 & 255, b = p & 255;
                // Brightness goes from 16 for black to 235 for white: 220 * 255 + 128 is 56228,
                // shifted 219, plus 16.
                planes[0][size_t(y) * frame[0].stride + x] = uint8_t(((66 * r + 129 * g + 25 * b + 128) >> 8) + 16);
            }
        for (int y = 0; y < frame[1].height; ++y)
            for (int x = 0; x < frame[1].width; ++x) {
                int r = 0, g = 0, b = 0;
                // One colour value serves a square of 2 by 2 pixels. The sums are four times as
                // large, hence a shift by 10 and not by 8 below. In greys the weights cancel out,
                // which leaves 128.
                for (int i = 0; i < 4; ++i) {
                    const uint32_t p = pixel(2 * x + i % 2, 2 * y + i / 2);
                    r += p >> 16 & 255, g += p >> 8 & 255, b += p & 255;
                }
                planes[1][size_t(y) * frame[1].stride + x] = uint8_t(((-38 * r - 74 * g + 112 * b + 512) >> 10) + 128);
                planes[2][size_t(y) * frame[1].stride + x] = uint8_t(((112 * r - 94 * g - 18 * b + 512) >> 10) + 128);
            }
    }

    void TakePackets(bool isLast) {
        for (ogg_packet packet; th_encode_packetout(context, isLast, &packet) > 0;)
            ogg_stream_packetin(&stream, &packet);
        // Every 15th call closes a page, which is each half second at 30 pictures a second.
        TakePages(isLast || ++sinceStart % 15 == 0);  // small pictures too come along with their sound
    }
};

FilmFile::FilmFile(int width, int height, int rate) : encoder(std::make_unique<Encoder>(width, height, rate)) {}
FilmFile::~FilmFile() = default;

/// A picture is encoded when the next one comes: the last one has to say that it is the last.
void FilmFile::Add(const Image& picture) {
    // These packets belong to the picture before, which is now known not to be the last. They have
    // to be fetched before the encoder gets another one.
    if (!encoder->isFirst) encoder->TakePackets(false);
    encoder->isFirst = false;
    encoder->Convert(picture);
    if (th_encode_ycbcr_in(encoder->context, encoder->frame) != 0)
        throw std::runtime_error("a picture cannot be encoded");
}

void FilmFile::Write(const std::string& path, const std::string& sound) {
    encoder->TakePackets(true);
    std::vector<Page> heard = sound.empty() ? std::vector<Page>() : PagesOf(sound);
    std::ofstream file(path, std::ios::binary);
    auto write = [&](const Page& page) { file.write(page.bytes.data(), std::streamsize(page.bytes.size())); };
    const auto& seen = encoder->pages;
    size_t film = 0, ear = 0;
    write(seen[film++]);  // all streams begin before any goes on
    if (!heard.empty()) write(heard[ear++]);
    while (film < encoder->heads) write(seen[film++]);
    // The page that ends earlier goes first, and the film wins a tie. When one list is used up,
    // the rest of the other follows.
    while (film < seen.size() || ear < heard.size())
        write(ear == heard.size() || (film < seen.size() && seen[film].time <= heard[ear].time) ? seen[film++]
                                                                                                : heard[ear++]);
    // Errors of opening and writing stay with the stream, so this one check covers them all.
    if (!file.flush()) throw std::runtime_error(path + " cannot be written");
}
