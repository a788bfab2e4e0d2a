#include "game/promotion/client/FileClientCore.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "game/promotion/client/ScriptableFileClient.h"

Ref<IFileClient> FileClientCore::FileClient() {
    if (!_fileClient) CreateFileClient();
    return _fileClient.get();
}

void FileClientCore::CreateFileClient() {
    _fileClient = std::make_unique<FileClientWrapper>(App::isDevelopment ? _developmentClient : _releaseFileClient,
                                                      _localPathInProvider);
}

void FileClientCore::Describe(TypeBuilder<FileClientCore>& type) {
    type.Name("Game", "FileClientCore");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_releaseFileClient", &FileClientCore::_releaseFileClient);
    type.Field("_developmentClient", &FileClientCore::_developmentClient);
    type.Field("_localClient", &FileClientCore::_localClient);
    type.Field("_localPathInProvider", &FileClientCore::_localPathInProvider);
}
template struct Registered<FileClientCore>;
