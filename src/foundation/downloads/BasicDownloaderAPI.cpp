#include "foundation/downloads/BasicDownloaderAPI.h"

#include "foundation/downloads/HttpUtils.h"
#include "foundation/downloads/WebRequestValidator.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

Engine::Task<> BasicDownloaderAPI::GetDataFromUrl(
    Engine::Ref<Engine::WebRequest> request, bool validatePublicKey, std::string publicKey) {
    const std::string subject = "The URL (" + request->Url() + ")";
    const auto noData = [&] {
        return Engine::Error(subject + " has not returned any data. " + request->Error());
    };
    try {
        co_await request->Send();
    } catch (const std::exception&) {
        std::throw_with_nested(noData());
    }
    if (::Utils::HttpUtils::HasConnectionError(*request) || request->Data().empty())
        throw noData();
    if (!validatePublicKey || publicKey.empty())
        co_return;
    if (!WebRequestValidator::IsChecksumValid(*request))
        throw Engine::Error(subject + " has an invalid Checksum.");
    if (!WebRequestValidator::IsSignatureValid(*request, publicKey))
        throw Engine::Error(subject + " has an invalid signature.");
}

}
