#pragma once
#include <memory>
#include "engine/device/FileStream.h"
#include "engine/device/Web.h"
#include "game/promotion/client/IFileClient.h"

/// Writes the body of a web request into a file while it arrives.
class StreamDownloader : public IWebReceiver {
public:
    ProgressDelegate Progress;  // its errors are logged and stop nothing

    explicit StreamDownloader(std::shared_ptr<FileStream> stream);

    FileStream& Stream() const { return *_stream; }
    float GetProgress() const;  // 0 to 1; 0 while the length is unknown

    void ReceiveContentLengthHeader(uint64_t contentLength) override { _contentLength = contentLength; }
    void ReceiveData(std::span<const std::byte> data) override;
    void CompleteContent() override { Progress = nullptr; }

private:
    std::shared_ptr<FileStream> _stream;
    uint64_t _contentLength = 0;
};
