// The formation. The server accepts only generals and equipment that the lord owns, each of them once, and
// only where the rules allow them.
#include "game/Network/packet/matrix.h"

#include <algorithm>
#include <set>

#include "game/Main/Equip/EquipLogic.h"
#include "game/Main/Matrix/MatrixLayerLogic.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "server/answers.h"

static bool mayPutOn(const Player& player, const MatrixSlot& place, Grid grid) {
    const EquipRecord& piece = player.equips.get(grid);
    auto twin = [&](Grid other) {
        return other && other != grid && equipment::sameAttributeType(piece, player.equips.get(other));
    };
    return equipment::levelReaches(piece, player.generals.get(place.generalgrid)) &&
           (place.Grid != equipment::guardianPosition || std::ranges::none_of(place.equipgrid, twin));
}

static bool allowed(const Player& player, const Matrix& wanted) {
    if (wanted.size() != player.matrix.size()) return false;
    std::set<Grid> placed, pieces;
    bool lord = false;
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        const MatrixSlot &now = player.matrix[i], &then = wanted[i];
        if (then.Grid != now.Grid || (then.generalgrid == locked) != (now.generalgrid == locked))
            return false;
        if (then.generalgrid) {
            const GeneralRecord* general = player.generals.find(then.generalgrid);
            if (!general || !placed.insert(then.generalgrid).second) return false;
            auto kind = general->MainStay ? GeneralType::General : generals::GetGeneralType(general->ItemID);
            if (kind != formation::kindFor(then.Grid)) return false;
            lord |= general->MainStay;
        }
        for (int slot = 0; slot < equipment::slotCount; ++slot) {
            Grid piece = then.equipgrid[slot];
            if ((piece == locked) != (now.equipgrid[slot] == locked)) return false;
            if (piece && (!player.equips.find(piece) || !pieces.insert(piece).second)) return false;
            if (piece && !equipment::fits(player.equips.get(piece), then.Grid, Slot(slot + 1))) return false;
            // Equipment stays with its position, even if the general who moves there could not put it on.
            if (piece && piece != now.equipgrid[slot] && !mayPutOn(player, then, piece)) return false;
        }
    }
    return lord;
}

static const Feature matrixAnswers([](Answers& answers) {
    answers.on(Packet_GetMatrix, [](Player& player) { return reply(player.matrix); });

    answers.on(Packet_ChangeMatrix, [](Player& player, const Matrix& wanted) {
        if (!allowed(player, wanted)) return refuse(Outdated);
        player.matrix = wanted;
        return reply(player.matrix);
    });
});
