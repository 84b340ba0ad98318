#include "content/texts/Texts.h"

namespace Content {

const char* const EnglishTexts = R"(<?xml version="1.0" encoding="utf-8"?>
<resources>
    <string name="TOO_SHORT">This name is too short!</string>
    <string name="TOO_LONG">This name is too long!</string>
    <string name="NameAlreadyUsedError">This name is already being used!</string>
    <string name="PROFANE">This name is inappropriate!</string>
    <string name="INVALID_CHARACTERS">Invalid characters!</string>
    <string name="UnknownErrorToast">Unknown error, try again later</string>
    <string name="ServerNonExistentError">This world does not exist!</string>
    <string name="PrivateServerInviteAlreadyExistError">Player already been invited!</string>
    <string name="UserIsNotTheOwnerError">You are not this world's owner</string>
    <string name="ToastCooldownServerTheme">Theme can't be changed again in such short period</string>
    <string name="InvalidOperation">Can't do it right now!</string>
    <string name="ToastFavoritesBarFull">Favorites Full</string>
    <string name="ToastServerThemeChanged">Theme changed!</string>
    <string name="ToastSentInvitation">Invitation sent!</string>
    <string name="UnjoinServerTitle">Do you want to leave this world?</string>
    <string name="UnjoinServerBody">Do you really want to leave?&lt;br&gt;You'll need a new invitation to come back!</string>
    <string name="UnjoinServerCancelButton">Cancel</string>
    <string name="UnjoinServerConfirmButton">Yes</string>
    <string name="LeaveServerTitle">Disconnect from world?</string>
    <string name="LeaveServerBody">You will be taken to a regular public world!</string>
    <string name="LeaveServerCancelButton">Cancel</string>
    <string name="LeaveServerConfirmButton">Log out</string>
    <string name="CharacterControls">Character Controls</string>
    <string name="InputMoveForward">Move Forward</string>
    <string name="InputMoveBackward">Move Backward</string>
    <string name="InputMoveLeft">Move Left</string>
    <string name="InputMoveRight">Move Right</string>
    <string name="InputJump">Jump</string>
    <string name="InputDriveHandbrake">Handbrake</string>
    <string name="InputDriveHorn">Horn</string>
    <string name="InputHoldableAction1">Holdable Action 1</string>
    <string name="InputFire">Fire</string>
    <string name="InputHoldableAction2">Holdable Action 2</string>
    <string name="InputHoldableAction3">Holdable Action 3</string>
    <string name="InputHoldableDestroy">Destroy Holdable</string>
    <string name="MenuControls">Menu Controls</string>
    <string name="InputMenuBack">Go Back</string>
    <string name="HudMenu">Menu</string>
    <string name="HudMove">Move</string>
    <string name="HudDrive">Drive</string>
    <string name="HudSteer">Steer</string>
    <string name="HudLook">Look around</string>
    <string name="HudHide">Hide</string>
    <string name="ToolkitToastNews">The baker has opened.</string>
    <string name="ToolkitToastSaved">Your house is saved.</string>
    <string name="ToolkitToastTaken">This name is taken.</string>
    <string name="ToolkitToastGone">The chair is gone.</string>
    <string name="ToolkitToastBack">It is back.</string>
    <string name="NoAvailableSlotMessageError">All worlds are full. Please try again later.</string>
    <string name="ConnectionFailMessageKey">The connection failed. Please try again.</string>
    <string name="IncompatibleVersionMessage">A new version is out</string>
    <string name="RunningAnOldVersionMessageKey">You are running an old version of this game.</string>
    <string name="UpdateGameButtonKey">Update</string>
    <string name="DressBody">Body</string>
    <string name="DressSkin">Skin</string>
    <string name="DressShape">Shape</string>
    <string name="DressWalks">Walks</string>
    <string name="DressTops">Tops</string>
    <string name="DressHair">Hair</string>
    <string name="DressTrousers">Trousers</string>
    <string name="DressShoes">Shoes</string>
    <string name="DressStand">Stand</string>
    <string name="DressWalk">Walk</string>
    <string name="DressRun">Run</string>
    <string name="DressConfirm">Confirm</string>
    <string name="DressBack">Back</string>
    <string name="HudWardrobe">Wardrobe</string>
    <string name="ItemTee">T-shirt</string>
    <string name="ItemStripedShirt">Sailor's shirt</string>
    <string name="ItemTousled">Tousled</string>
    <string name="ItemBob">Bob</string>
    <string name="ItemCurls">Curls</string>
    <string name="ItemJeans">Jeans</string>
    <string name="ItemShorts">Shorts</string>
    <string name="ItemSneakers">Sneakers</string>
    <string name="ItemStroll">Stroll</string>
</resources>
)";

}
