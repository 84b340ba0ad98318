#include "localserver/Texts.h"

namespace LocalServer {

namespace {

constexpr const char* English = R"(<?xml version="1.0" encoding="utf-8"?>
<resources>
    <string name="ToastSentInvitation">Your invitation is on its way!</string>
    <string name="UnknownErrorToast">Something went wrong.\nPlease try again later.</string>
</resources>
)";

constexpr const char* Portuguese = R"(<?xml version="1.0" encoding="utf-8"?>
<resources>
    <string name="ToastSentInvitation">Seu convite está a caminho!</string>
    <string name="UnknownErrorToast">Algo deu errado.\nTente novamente mais tarde.</string>
</resources>
)";

}

void PublishTexts(ContentServer& server) {
    server.Publish("production/main/en.xml", English);
    server.Publish("production/main/pt.xml", Portuguese);
}

}
