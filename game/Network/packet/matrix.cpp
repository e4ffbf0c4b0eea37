// The messages about the formation.
#include "game/Network/packet/matrix.h"

#include "game/Network/request.h"

Request<Returns<ReplyId>> Packet_GetMatrix{
    TYPE_C_MS, C_MS_GETMATRIX, MS_C_GETMATRIX_RETURN, {}, fills(server_matrixDB), reads};

namespace {

struct ChangeMatrix : Request<Returns<>, Matrix> {
    using Request::Request;
    Then refused(Body& body, int code) override {
        static Life always;
        if (!Packet_GetMatrix.awaited()) Packet_GetMatrix.askQuietly(always, {});
        return Request::refused(body, code);
    }
};

} // namespace

static ChangeMatrix changeMatrix{
    TYPE_C_MS,
    C_MS_CHANGEMATRIX,
    MS_C_CHANGEMATRIX_RETURN,
    {{otherwise, toast("布阵失败，请重试")}},
    fills(server_matrixDB)};
Request<Returns<>, Matrix>& Packet_ChangeMatrix = changeMatrix;
