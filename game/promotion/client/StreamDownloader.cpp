#include "game/promotion/client/StreamDownloader.h"
#include "engine/core/Log.h"

StreamDownloader::StreamDownloader(std::shared_ptr<FileStream> stream) : _stream(std::move(stream)) {
    if (!_stream) throw std::invalid_argument("stream");
}

float StreamDownloader::GetProgress() const {
    return _contentLength ? static_cast<float>(_stream->Position()) / static_cast<float>(_contentLength) : 0;
}

void StreamDownloader::ReceiveData(std::span<const std::byte> data) {
    _stream->Write(data);
    if (Progress) Log::Try([&] { Progress(static_cast<uint64_t>(_stream->Length()), _contentLength); });
}
