#pragma once
#include <array>
#include <vector>
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;
class ZDCWizardSecretRoomManequinn;
class ZDEClickObjectAnimation;
class ZDEInstantiateParticleSystem;

/// A wardrobe that is locked by three beams of light. A tap turns a piece's beam, its first child, to the next angle of
/// its list. Once all three are right the cover rises, hovers until it is shut, and shows a carousel of mannequins.
class ZDCWizardSecretPuzzleWardrobe : public ZDBehaviour {
public:
    Ref<ZDClickableObject> firstPiece;  // its parent is the puzzle board
    std::vector<int> firstPieceAngles{180, 65};
    int firstPiececlicks = 0;  // index of the next angle
    Ref<ZDClickableObject> secondPiece;
    std::vector<int> secondPieceAngles{25, 180};
    int secondPieceClicks = 0;
    Ref<ZDClickableObject> thirdPiece;
    std::vector<int> thirdPieceAngles{50, 295};
    int thirdPieceClicks = 0;
    int rightFirstPieceAngle = 65, rightSecondPieceAngle = 180, rightThirdPieceAngle = 295;
    bool shouldHower = false;  // it is solved
    Ref<ZDEClickObjectAnimation> lightAnimation;
    Ref<Transform> topCover;
    Ref<ZDClickableObject> leftButton, rightButton;
    Ref<ZDCWizardSecretRoomManequinn> scrollableList;
    Ref<ZDEInstantiateParticleSystem> psInst;
    Ref<AudioClip> teleporterSound, moveBeamLightSound, moveUpTeleporterSound;
    Ref<SceneObject> shutButton;  // optional; shown while the cover hovers

    bool CheckIfAnglesCorrect() const;
    void OpenMannequin();
    void Shut();  // lowers the cover and sets the puzzle again

protected:
    void Start() override;

private:
    /// One piece's fields, so that the three are handled alike.
    struct Beam {
        Ref<ZDClickableObject> piece;
        Ref<Transform> line;
        const std::vector<int>* angles = nullptr;
        int* clicks = nullptr;
        int rightAngle = 0, target = 0;
        RoutineHandle routine;

        void AimAtNextAngle();
        bool IsRight() const;
        void Open(bool open = true);  // for taps
    };
    std::array<Beam, 3> beams;
    bool isShutting = false;

    void Piece_OnPointerDown(Object* sender, Vec2 position);
    Routine Turn(size_t number);
    void Arrive(Beam& beam);
    void HandleBeforeSave();
    void LightAnimation_OnEndAnimReached(Object* sender);
    Routine MoveTopCoverUp();
    Routine HoweringAnimation();
    Routine MoveTopCoverDown();
    void Lock();
    void EnableButtons(bool enabled);
    void Button_OnPointerDown(Object* sender, Vec2 position);
    void Teleport();

    static void Describe(TypeBuilder<ZDCWizardSecretPuzzleWardrobe>& type);
    friend TypeAccess;
};
