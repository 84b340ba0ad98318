#include "content/texts/Texts.h"

namespace Content {

const char* const PortugueseTexts = R"(<?xml version="1.0" encoding="utf-8"?>
<resources>
    <string name="TOO_SHORT">Este nome é curto demais!</string>
    <string name="TOO_LONG">Este nome é longo demais!</string>
    <string name="NameAlreadyUsedError">Este nome já está sendo usado!</string>
    <string name="PROFANE">Este nome é inadequado!</string>
    <string name="INVALID_CHARACTERS">Caracteres inválidos!</string>
    <string name="UnknownErrorToast">Erro desconhecido, tente novamente mais tarde</string>
    <string name="ServerNonExistentError">Este mundo não existe!</string>
    <string name="PrivateServerInviteAlreadyExistError">Este jogador já foi convidado!</string>
    <string name="UserIsNotTheOwnerError">Você não é o dono deste mundo</string>
    <string name="ToastCooldownServerTheme">O tema não pode ser trocado de novo em tão pouco tempo</string>
    <string name="ToastServerThemeChanged">Tema trocado!</string>
    <string name="ToastSentInvitation">Convite enviado!</string>
    <string name="UnjoinServerTitle">Quer sair deste mundo?</string>
    <string name="UnjoinServerBody">Quer mesmo sair?&lt;br&gt;Você vai precisar de um novo convite para voltar!</string>
    <string name="UnjoinServerCancelButton">Cancelar</string>
    <string name="UnjoinServerConfirmButton">Sim</string>
    <string name="LeaveServerTitle">Desconectar do mundo?</string>
    <string name="LeaveServerBody">Você será levado para um mundo público comum!</string>
    <string name="LeaveServerCancelButton">Cancelar</string>
    <string name="LeaveServerConfirmButton">Sair</string>
    <string name="ToolkitToastNews">A padaria abriu.</string>
    <string name="ToolkitToastSaved">Sua casa foi salva.</string>
    <string name="ToolkitToastTaken">Este nome já está em uso.</string>
    <string name="ToolkitToastGone">A cadeira sumiu.</string>
    <string name="ToolkitToastBack">Ela voltou.</string>
</resources>
)";

}
