#include "session/features/PoseRecord.h"

#include "engine/core/Log.h"
#include "foundation/values/NonAllocatingBigEndianConverter.h"

namespace Quenlow::Zimbary::Gameplay::Server::ServerBehaviour {

using Entities::Components::TransformComponent;
using Converter = Utils::NonAllocatingBigEndianConverter;

void PoseRecord::Write(const TransformComponent& state, std::span<std::uint8_t> record) {
    record[0] = state.Sequence();
    Converter::TryWriteBytes(state.Position().x, record, 1);
    Converter::TryWriteBytes(state.Position().y, record, 5);
    Converter::TryWriteBytes(state.Position().z, record, 9);
    Converter::TryWriteBytes(state.RotationEuler().y, record, 13);
}

std::optional<Engine::Bytes> PoseRecord::Of(
    const Entities::EntityId& entity, const TransformComponent& state, std::size_t longestId) {
    const std::string& id = entity.ToString();
    if (id.size() > longestId) {
        Engine::Log::Error("Nobody could read where the entity is: its id is too long: " + id);
        return {};
    }
    Engine::Bytes record(1 + id.size() + PoseSize);
    record[0] = static_cast<std::uint8_t>(id.size());
    std::ranges::copy(id, record.begin() + 1);
    Write(state, std::span(record).subspan(1 + id.size()));
    return record;
}

}
