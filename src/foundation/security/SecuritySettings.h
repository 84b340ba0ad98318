#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Utils {

// The keys for data that the game stores on the device, accessed as Part<SecuritySettings>(). Data stored
// with one key cannot be read with another, so a changed key makes the stored files unreadable. Never log
// these values.
struct SecuritySettings {
    // 16 characters: the initialisation vector of all encryption.
    std::string InitialisationVector = "8070605040302010";
    // 32 characters: encrypts cached texts.
    std::string CacheEncryptionKey = "Rq7#vLp2@Zm9!Kt4$Wn6&Hy8*Bc3^Jd5";
    // In Base64: signs cached files.
    std::string CacheIntegrityKey =
        "qdaiNMH70srFpTGfgtCri60HUuaGkd5I1FxBPqFj3/0/LOl93rLZWadSILucue1njAxbsE5dEFk=";
    // 8 ASCII characters: scrambles the keys of the thumbnail caches.
    std::string ScrambleKey = "m4Z#q8Tw";
    // The prefix of a secret's name before it is hashed for the secrets bundle.
    std::string SecretNameSalt = "zimbary-hiddens-x7;;";
};

}
