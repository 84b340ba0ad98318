#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Utils {

// The keys of what the game stores on the device: Part<SecuritySettings>(). What was stored under one key
// cannot be read under another, so they change together with the stored files or not at all. Never written to
// the log.
struct SecuritySettings {
    // 16 characters: where every encryption starts from.
    std::string InitialisationVector = "8070605040302010";
    // 32 characters: encrypts cached texts.
    std::string CacheEncryptionKey = "Rq7#vLp2@Zm9!Kt4$Wn6&Hy8*Bc3^Jd5";
    // In Base64: proves that cached files are the game's own.
    std::string CacheIntegrityKey =
        "qdaiNMH70srFpTGfgtCri60HUuaGkd5I1FxBPqFj3/0/LOl93rLZWadSILucue1njAxbsE5dEFk=";
    // 8 ASCII characters: scrambles the keys of the thumbnail caches.
    std::string ScrambleKey = "m4Z#q8Tw";
    // Stands before a secret's name where the secrets bundle lists only the name's hash.
    std::string SecretNameSalt = "zimbary-hiddens-x7;;";
};

}
