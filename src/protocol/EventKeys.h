#pragma once

// The keys of the game's events. A key identifies the type of its message.
//
// The constant of a key has the name of its message. If a key has different messages for the two directions,
// the constant has the common part of their names. Where this is not clear, a comment names the messages.
namespace Quenlow::Zimbary::Gameplay::Server::EventKeys {

// Requests. The reply has the same key. The first two are exchanged with the server directly, all other
// events through the room.
inline constexpr char Login[] = "l";
inline constexpr char ChangeRoom[] = "cr";
inline constexpr char Teleport[] = "tel";
inline constexpr char CheckNickname[] = "ni";
inline constexpr char CompleteOnboarding[] = "fo";
inline constexpr char UpdateRoleNickname[] = "ecus";
inline constexpr char GetFriends[] = "f";
inline constexpr char GetUserId[] = "guid";
inline constexpr char AddFriend[] = "fa";          // FriendRequest, SingleFriendResponse
inline constexpr char AcceptFriend[] = "acceptFr"; // FriendRequest, SingleFriendResponse
inline constexpr char RejectFriend[] = "rejectFr"; // FriendRequest, SingleFriendResponse
inline constexpr char TryToPurchase[] = "pi";
inline constexpr char ActivityDescription[] = "tad";
inline constexpr char StartActivity[] = "tac";
inline constexpr char EndActivity[] = "tae";
inline constexpr char ActivatePrivateServer[] = "apvtsvr";
inline constexpr char GetPrivateServerDetails[] = "pvtdts";
inline constexpr char KickUser[] = "kius";
inline constexpr char GetOwnPrivateServerSettings[] = "getpss";
inline constexpr char PrivateServerSettingsUpdate[] = "pvsvrstssu";
inline constexpr char GetShooterTimestamp[] = "ests";
inline constexpr char PlayerGameEnd[] = "espge";
inline constexpr char IsRunningEnemyShooter[] = "esir";

// Events that are both sent and received, but are not requests.
inline constexpr char UpdateAvatar[] = "ecu";
inline constexpr char EntityModeUpdated[] = "emu";
inline constexpr char EntityWishUpdated[] = "ewu";
inline constexpr char EntityDestroyed[] = "ied";
inline constexpr char GestureUpdate[] = "gup";
inline constexpr char ChatMessage[] = "m"; // SendChatMessage, BroadcastChatMessage
inline constexpr char IsTyping[] = "itm";
inline constexpr char Fire[] = "esfi"; // FireMessage, FireBroadcast

// Events that are only sent.
inline constexpr char UpdateLegalInfoAgreement[] = "linfu";
inline constexpr char UpdateRoleRequest[] = "ecur";
inline constexpr char UpdateTraitsRequest[] = "ecut";
inline constexpr char UpdateEntitySlotRequest[] = "seu";
inline constexpr char CreateInteractableRequest[] = "cie";
inline constexpr char InteractableModeUpdated[] = "eimu"; // EntityModeUpdated
inline constexpr char HoldEntity[] = "he";
inline constexpr char HoldExistingEntity[] = "hee";
inline constexpr char DropEntity[] = "de";
inline constexpr char ToggleInteraction[] = "ti";
inline constexpr char CreateHouseRequest[] = "chouse";
inline constexpr char DestroyHouse[] = "dh";
inline constexpr char CreateVehicleRequest[] = "cvehicle";
inline constexpr char DestroyVehicleRequest[] = "dvehicle";
inline constexpr char UpdateColorRequest[] = "ucolor";
inline constexpr char UpdateLockableRequest[] = "ulock";
inline constexpr char AudioSourceUpdateRequest[] = "uaudio";
inline constexpr char FetchEnemyShooterHighScoreRequest[] = "eshs";
inline constexpr char PlayerGameStart[] = "espgs";
inline constexpr char PlayerGameQuitRequest[] = "espgq";
inline constexpr char PlayerHitEnemyMessage[] = "esphe";
inline constexpr char EnemyHitPlayerMessage[] = "esehp";
inline constexpr char EnemyAggroStart[] = "eseas";
inline constexpr char EnemyDeathMessage[] = "esede";
inline constexpr char EnemyRespawnMessage[] = "esedr";
inline constexpr char PlayerDeathMessage[] = "espde";
inline constexpr char PlayerRespawn[] = "esprs"; // no message

// Events that are only received.
inline constexpr char InitialPrivateProfile[] = "pp";
inline constexpr char FriendData[] = "fc";
inline constexpr char InitialAvatars[] = "eci";
inline constexpr char AvatarJoinedResponse[] = "aj";
inline constexpr char InitialSlotsState[] = "iss";
inline constexpr char UpdateEntitySlotResponse[] = "suc";
inline constexpr char InitialEntityState[] = "ies";
inline constexpr char EntityCreated[] = "iec";
inline constexpr char InitialModeState[] = "emi";
inline constexpr char InitialWishState[] = "ewi";
inline constexpr char InitialGestures[] = "gin";
inline constexpr char EntityColorState[] = "ecs";
inline constexpr char EntityColorUpdate[] = "ecou";
inline constexpr char LockableState[] = "ls";
inline constexpr char UpdateLockable[] = "lu";
inline constexpr char AudioSourceState[] = "audios";
inline constexpr char AudioSourceUpdate[] = "audiosi";
inline constexpr char StatePublicOwner[] = "pos";
inline constexpr char UpdatePublicOwner[] = "pou";
inline constexpr char PlayerHealthState[] = "phs";
inline constexpr char PlayerHealthUpdate[] = "phu";
inline constexpr char PrivateServerSettingsInitial[] = "pvsvrstsi"; // PrivateServerSettingsState
inline constexpr char PrivateServerSettingsState[] = "pvsvrstss";
inline constexpr char PrivateServerSettingsUpdated[] = "pvsvrstsu"; // PrivateServerSettingsState
inline constexpr char ActivityStatuses[] = "ts";
inline constexpr char ActivityStartedNotification[] = "tc";
inline constexpr char ActivityEndedNotification[] = "td";
inline constexpr char EnemyStatusState[] = "ess";
inline constexpr char EnemyStatusInitial[] = "esi"; // EnemyStatusUpdate of a new enemy
inline constexpr char EnemyStatusUpdate[] = "esu";
inline constexpr char EnemyRouteState[] = "ers";
inline constexpr char EnemyRouteUpdate[] = "eri";
inline constexpr char UpdateRoomHighScore[] = "eshsu";

// Position records have their own binary format instead of a message. The first three are sent unreliably;
// the others are received as compressed batches.
inline constexpr char PlayerPosition[] = "PPU";
inline constexpr char EntityPosition[] = "EPU";
inline constexpr char EnemyPosition[] = "espu";
inline constexpr char EntityPositions[] = "EPC";
inline constexpr char InitialPlayerPositions[] = "IPC";
inline constexpr char InitialEntityPositions[] = "EPI";

}
