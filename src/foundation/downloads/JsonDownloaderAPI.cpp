#include "foundation/downloads/JsonDownloaderAPI.h"

#include "foundation/downloads/BasicDownloaderAPI.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

Engine::Task<std::string> JsonDownloaderAPI::GetJsonFromUrl(
    std::string url, bool validatePublicKey, std::string publicKey) {
    const auto request = Engine::Make<Engine::WebRequest>("GET", url);
    co_await BasicDownloaderAPI::GetDataFromUrl(request, validatePublicKey, publicKey);
    co_return request->Text();
}

}
