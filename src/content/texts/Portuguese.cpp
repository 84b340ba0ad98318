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
    <string name="InvalidOperation">Agora não dá!</string>
    <string name="ToastFavoritesBarFull">Os favoritos estão cheios</string>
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
    <string name="CharacterControls">Controles do personagem</string>
    <string name="InputMoveForward">Andar para frente</string>
    <string name="InputMoveBackward">Andar para trás</string>
    <string name="InputMoveLeft">Andar para a esquerda</string>
    <string name="InputMoveRight">Andar para a direita</string>
    <string name="InputJump">Pular</string>
    <string name="InputDriveHandbrake">Freio de mão</string>
    <string name="InputDriveHorn">Buzina</string>
    <string name="InputHoldableAction1">Ação 1 do item</string>
    <string name="InputFire">Atirar</string>
    <string name="InputHoldableAction2">Ação 2 do item</string>
    <string name="InputHoldableAction3">Ação 3 do item</string>
    <string name="InputHoldableDestroy">Destruir item</string>
    <string name="MenuControls">Controles do menu</string>
    <string name="InputMenuBack">Voltar</string>
    <string name="HudMenu">Menu</string>
    <string name="HudMove">Andar</string>
    <string name="HudDrive">Dirigir</string>
    <string name="HudSteer">Virar</string>
    <string name="HudLook">Olhar em volta</string>
    <string name="HudHide">Ocultar</string>
    <string name="ToolkitToastNews">A padaria abriu.</string>
    <string name="ToolkitToastSaved">Sua casa foi salva.</string>
    <string name="ToolkitToastTaken">Este nome já está em uso.</string>
    <string name="ToolkitToastGone">A cadeira sumiu.</string>
    <string name="ToolkitToastBack">Ela voltou.</string>
    <string name="NoAvailableSlotMessageError">Todos os mundos estão cheios. Tente mais tarde.</string>
    <string name="ConnectionFailMessageKey">A conexão falhou. Tente outra vez.</string>
    <string name="IncompatibleVersionMessage">Há uma nova versão</string>
    <string name="RunningAnOldVersionMessageKey">Esta versão do jogo é antiga demais.</string>
    <string name="UpdateGameButtonKey">Atualizar</string>
    <string name="DressBody">Corpo</string>
    <string name="DressSkin">Pele</string>
    <string name="DressShape">Forma</string>
    <string name="DressWalks">Andares</string>
    <string name="DressTops">Blusas</string>
    <string name="DressHair">Cabelo</string>
    <string name="DressTrousers">Calças</string>
    <string name="DressShoes">Sapatos</string>
    <string name="DressStand">Parar</string>
    <string name="DressWalk">Andar</string>
    <string name="DressRun">Correr</string>
    <string name="DressConfirm">Confirmar</string>
    <string name="DressBack">Voltar</string>
    <string name="HudWardrobe">Roupas</string>
    <string name="ItemTee">Camiseta</string>
    <string name="ItemStripedShirt">Camisa de marinheiro</string>
    <string name="ItemTousled">Despenteado</string>
    <string name="ItemBob">Chanel</string>
    <string name="ItemCurls">Cachos</string>
    <string name="ItemJeans">Jeans</string>
    <string name="ItemShorts">Bermuda</string>
    <string name="ItemSneakers">Tênis</string>
    <string name="ItemStroll">Passeio</string>
</resources>
)";

}
