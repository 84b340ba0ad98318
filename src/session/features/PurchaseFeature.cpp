#include "session/features/PurchaseFeature.h"

#include "protocol/MapField.h"
#include "protocol/purchase.pb.h"
#include "session/ProtobufExtensions.h"
#include "session/purchases/PurchaseExceptions.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using Reply = Generated::TryToPurchaseResponse;

std::string TextOf(const WalletSystem::Money& money) {
    std::string text;
    for (const auto& [currency, value] : money)
        text += (text.empty() ? "" : ", ") + Format("{0} {1}", value, currency);
    return "[" + text + "]";
}

std::string PurchaseResponse::ToString() const {
    std::string items;
    for (const auto& [id, quantity] : *Items)
        items += (items.empty() ? "" : ", ") + Format("{0}: {1}", id, quantity);
    std::string consumed;
    for (const int id : *Consume)
        consumed += (consumed.empty() ? "" : ", ") + ToText(id);
    return "PurchaseResponse { Received = " + TextOf(Received) + ", Spent = " + TextOf(Spent) +
           ", Wallet = " + TextOf(Wallet) + ", Items = [" + items + "], Consume = [" + consumed + "] }";
}

PurchaseFeature::PurchaseFeature(Ref<IServer> server)
    : Feature(std::move(server)) {}

Task<PurchaseResponse> PurchaseFeature::SendTryToPurchase(std::string offerId, int revision) const {
    Generated::TryToPurchaseRequest request;
    request.set_offerid(offerId);
    request.set_revision(revision);
    Reply reply;
    try {
        reply = co_await _server->SendRoomRequest<Reply>(EventKeys::TryToPurchase, request);
    } catch (const ResponseException<Reply>& refusal) {
        throw PurchaseSystem::TryPurchaseException(refusal.what());
    }
    // An empty wallet would look like a player without money.
    if (!reply.has_wallet() || !reply.has_spent() || !reply.has_received())
        throw FormatError("The reply to a purchase does not tell what became of the wallet.");
    co_return PurchaseResponse{ProtobufExtensions::ToValue(reply.received()),
        ProtobufExtensions::ToValue(reply.spent()), ProtobufExtensions::ToValue(reply.wallet()),
        std::make_shared<const PurchaseResponse::Quantities>(ToOrderedMap(reply.items())),
        std::make_shared<const std::vector<int>>(reply.consume().begin(), reply.consume().end())};
}

}
