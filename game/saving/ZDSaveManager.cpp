#include "game/saving/ZDSaveManager.h"
#include <algorithm>
#include "engine/core/Date.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonError.h"
#include "game/core/sharing/SaveFolderNameBehaviour.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/world/ZDGameManager.h"
#include "game/runtime/device/RuntimeGameInformations.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/FileInterfaceExtensions.h"

// Each file holds pairs of lines: the name of a record, then the record as JSON. A last pair tells whether a disk has
// changed them: one flipped bit can turn a build date into an older one, for which all places would begin anew.

namespace {
// A scene that names no folder, as a bare stage, keeps no records.
bool KeepsRecords() { return AppFileInterface::FileInterface() && !SaveFolderNameBehaviour::SaveFolderName.empty(); }

std::string SumOf(const std::string& name, const std::string& record) {
    const std::string text = name + "\n" + record;
    return std::to_string(FileInterfaceExtensions::Checksum(std::as_bytes(std::span(text))));
}

template <class Record> void ReadRecord(const std::string& path, std::string_view name, Record& record) {
    const std::vector<std::string> lines = FileInterfaceExtensions::TryReadAllLines(ShareFolder::Files(), path);
    try {
        if (lines.size() == 4 && lines[2] == "checksum" && lines[3] != SumOf(lines[0], lines[1]))
            throw std::runtime_error("its checksum differs");
        for (size_t i = 0; i + 1 < lines.size(); i += 2)
            if (lines[i] == name) Json::ReadOver(lines[i + 1], record);
    } catch (const std::runtime_error& error) {
        FileInterfaceExtensions::SetAside(ShareFolder::Files(), path, error.what());
    }
}

template <class Record> void WriteRecord(const std::string& path, const std::string& name, const Record& record) {
    std::string text = Json::Write(record);
    text = name + "\n" + text + "\nchecksum\n" + SumOf(name, text);
    ShareFolder::Files().ReplaceFile(path, std::as_bytes(std::span(text)));
}
}

std::string ZDSaveManager::LocalPath() {
    const std::string& shareFolder = ZDSharing::Instance().ShareFolderDirectory();
    if (shareFolder.empty()) Log::Error("ZDSharing.Instance.ShareFolderDirectory");
    if (SaveFolderNameBehaviour::SaveFolderName.empty()) Log::Error(" SaveFolderNameBehaviour.SaveFolderName");
    std::string folder = Files::Join(shareFolder, SaveFolderNameBehaviour::SaveFolderName);
    if (!ShareFolder::Files().DirectoryExists(folder)) ShareFolder::Files().CreateDirectory(folder);
    return Files::Join(folder, FILENAME);
}

std::string ZDSaveManager::GeneralPath() { return Files::Join(ZDSharing::Instance().ShareFolderDirectory(), FILENAME); }
bool ZDSaveManager::SaveExists() { return ShareFolder::Files().FileExists(LocalPath()); }
void ZDSaveManager::CreateSave() { ShareFolder::Files().CreateFile(LocalPath()).Close(); }
void ZDSaveManager::DeleteSave() { ShareFolder::Files().DeleteFile(LocalPath()); }

void ZDSaveManager::NoticeResets() {
    CommonData stored;
    ReadRecord(GeneralPath(), "commonData", stored);
    commonData.lastReset = std::max(commonData.lastReset, stored.lastReset);
}

void ZDSaveManager::Save() {
    if (!KeepsRecords()) return;
    try {
        NoticeResets();
        WriteRecord(LocalPath(), "versioning", versioning);
        WriteRecord(GeneralPath(), "commonData", commonData);
    } catch (const FileError& error) {
        Log::Error(std::string("DISK IS FULL ON SAVE :") + error.what());
    }
}

void ZDSaveManager::Load() {
    if (!KeepsRecords()) return;
    ReadRecord(LocalPath(), "versioning", versioning);
    ReadRecord(GeneralPath(), "commonData", commonData);
    if (!SaveExists()) Save();
}

void ZDSaveManager::HandleAwake() {
    ManagerSingleton::HandleAwake();
    ZDGameManager::Instance()->focused.AddOnce(this, &ZDSaveManager::HandleFocus);
    ZDGameManager::Instance()->unfocused.AddOnce(this, &ZDSaveManager::HandleUnfocus);
    Load();
    if (versioning.gameName == SaveFolderNameBehaviour::SaveFolderName && versioning.lastReset == commonData.lastReset)
        return;
    versioning.gameName = SaveFolderNameBehaviour::SaveFolderName;
    versioning.lastReset = commonData.lastReset;
    Save();
}

void ZDSaveManager::HandleFocus(Object*) {
    Load();
    if (commonData.showInFront != Device::Current().app) return;
    if (LastRoom) LastRoom->SetValue(std::string());
    if (LastRoomPercent) LastRoomPercent->SetValue(0.f);
    commonData.showInFront.clear();
    Save();
}

void ZDSaveManager::HandleUnfocus(Object*) { Save(); }
void ZDSaveManager::HandleDisable() { Save(); }

void ZDSaveManager::Describe(TypeBuilder<ZDSaveManager>& type) {
    type.Name("Game", "Zandrel.Core.ZDSaveManager");
    type.Base<Asset, IManager>();
    type.Field("commonData", &ZDSaveManager::commonData);
    type.Field("versioning", &ZDSaveManager::versioning);
    type.Field("LastRoom", &ZDSaveManager::LastRoom);
    type.Field("LastRoomPercent", &ZDSaveManager::LastRoomPercent);
}
template struct Registered<ZDSaveManager>;

void CommonData::Describe(TypeBuilder<CommonData>& type) {
    type.Name("Game", "Zandrel.Core.CommonData");
    type.Field("lastReset", &CommonData::lastReset);
    type.Field("showInFront", &CommonData::showInFront);
}
template struct Registered<CommonData>;

void UpdateInformations::AddCurrentGameVersion() {
    recievedGameUpdates.push_back(RuntimeGameInformations::Instance()->buildDate);
}

Date UpdateInformations::LatestGameBuild() const {
    return recievedGameUpdates.empty() ? Date() : Date::FromBinary(recievedGameUpdates.back());
}

bool UpdateInformations::IsUpdateInstall() const {
    return RuntimeGameInformations::Instance()->BuildDate() > LatestGameBuild();
}

void UpdateInformations::Describe(TypeBuilder<UpdateInformations>& type) {
    type.Name("Game", "Zandrel.Core.UpdateInformations");
    type.Field("recievedGameUpdates", &UpdateInformations::recievedGameUpdates);
    type.Field("lastAppId", &UpdateInformations::lastAppId);
    type.Field("gameName", &UpdateInformations::gameName);
    type.Field("lastReset", &UpdateInformations::lastReset);
}
template struct Registered<UpdateInformations>;
