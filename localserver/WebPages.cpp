#include "localserver/WebPages.h"

#include <array>
#include <fmt/format.h>
#include <httplib.h>

namespace LocalServer {

namespace {

struct Words {
    std::string_view Title;
    std::string_view Text;
};

// The languages of the pages. Browsers that ask for any other one get the first.
constexpr std::array<std::string_view, 5> Languages = {"en", "pt-BR", "es-419", "tr", "id"};

struct Page {
    std::string_view Path;
    // In the order of the languages.
    std::array<Words, Languages.size()> Wordings;
};

constexpr std::array Pages = {
    Page{"/terms",
        {{{"Terms of service", "The town is yours to walk in. Be kind to those whom you meet there, and keep "
                               "your password to yourself."},
            {"Termos de serviço", "A cidade é sua para passear. Seja gentil com quem você encontrar nela e "
                                  "não conte sua senha a ninguém."},
            {"Términos de servicio", "El pueblo es tuyo para pasear. Trata bien a quienes encuentres allí y "
                                     "no le digas tu contraseña a nadie."},
            {"Kullanım koşulları", "Kasaba senin, istediğin gibi gez. Orada tanıştıklarına nazik davran, "
                                   "şifreni de kimseye söyleme."},
            {"Ketentuan layanan", "Kota ini bebas kamu jelajahi. Bersikap baiklah kepada semua yang kamu "
                                  "temui, dan jangan beri tahu kata sandimu kepada siapa pun."}}}},
    Page{"/privacy",
        {{{"Privacy policy", "This town stands on your own computer. What it knows about you stays in the "
                             "game's data folder. Nobody else gets it."},
            {"Política de privacidade", "Esta cidade fica no seu próprio computador. O que ela sabe de você "
                                        "está na pasta de dados do jogo e não sai de lá."},
            {"Política de privacidad", "Este pueblo está en tu propia computadora. Lo que sabe de ti se "
                                       "queda en la carpeta de datos del juego. Nadie más lo recibe."},
            {"Gizlilik politikası", "Bu kasaba senin kendi bilgisayarında duruyor. Senin hakkında bildikleri "
                                    "oyunun veri klasöründe kalır. Başka kimseye gitmez."},
            {"Kebijakan privasi",
                "Kota ini ada di komputermu sendiri. Semua yang diketahuinya tentang kamu tersimpan di "
                "folder data game. Tidak ada orang lain yang mendapatkannya."}}}},
    Page{"/privacy-delete",
        {{{"Delete your account", "Quit the game and remove the folder “servers” from its data folder: with "
                                  "it goes everything that the town knows about you."},
            {"Excluir sua conta", "Saia do jogo e apague a pasta “servers” da pasta de dados dele: com ela "
                                  "vai embora tudo o que a cidade sabe de você."},
            {"Borrar tu cuenta", "Sal del juego y borra la carpeta “servers” de su carpeta de datos: con "
                                 "ella se va todo lo que el pueblo sabe de ti."},
            {"Hesabını sil", "Oyundan çık ve oyunun veri klasöründeki “servers” klasörünü sil. Kasabanın "
                             "senin hakkında bildiği her şey onunla birlikte gider."},
            {"Hapus akunmu", "Keluar dari game, lalu hapus folder “servers” dari folder datanya. Semua yang "
                             "diketahui kota ini tentang kamu ikut terhapus."}}}},
    Page{"/support",
        {{{"Help", "Walk with the arrow keys, jump with Space, and look around by dragging the mouse. On a "
                   "phone, walk with your left thumb and look around with your right one. Tap a thing to use "
                   "it; hold it to see all that can be done there."},
            {"Ajuda",
                "Ande com as setas do teclado, pule com Espaço e arraste o mouse para olhar em volta. No "
                "celular, ande com o polegar esquerdo e olhe em volta com o direito. Toque em uma "
                "coisa para usá-la; segure para ver tudo o que dá para fazer ali."},
            {"Ayuda",
                "Camina con las flechas del teclado, salta con Espacio y arrastra el mouse para mirar a tu "
                "alrededor. En el teléfono, camina con el pulgar izquierdo y mira a tu alrededor con el "
                "derecho. Toca una cosa para usarla; mantenla presionada para ver todo lo que se puede hacer "
                "ahí."},
            {"Yardım", "Ok tuşlarıyla yürü, Boşluk ile zıpla, etrafa bakmak için fareyi sürükle. "
                       "Telefonda sol başparmağınla yürü, sağ başparmağınla etrafa bak. Bir şeyi kullanmak "
                       "için ona dokun; orada yapabileceğin her şeyi görmek için basılı tut."},
            {"Bantuan",
                "Jalan dengan tombol panah, lompat dengan Spasi, dan seret mouse untuk melihat sekitar. Di "
                "ponsel, jalan dengan jempol kiri dan lihat sekitar dengan jempol kanan. Ketuk sebuah benda "
                "untuk memakainya; tahan untuk melihat semua yang bisa dilakukan di sana."}}}},
    Page{"/store/apps/details",
        {{{"The app store", "Elsewhere, this would be the page of the app that you have asked for. Here, on "
                            "your own computer, there is nothing to install and nothing to pay."},
            {"A loja de aplicativos", "Em outro lugar, esta seria a página do aplicativo que você pediu. "
                                      "Aqui, no seu computador, não há nada para instalar nem para pagar."},
            {"La tienda de aplicaciones",
                "En otro lugar, esta sería la página de la aplicación que pediste. Aquí, en tu propia "
                "computadora, no hay nada que instalar ni que pagar."},
            {"Uygulama mağazası", "Başka bir yerde olsan burada istediğin uygulamanın sayfası açılırdı. "
                                  "Burada, kendi bilgisayarında, ne yüklenecek ne de ödenecek bir şey var."},
            {"Toko aplikasi", "Di tempat lain, ini halaman aplikasi yang kamu minta. Di sini, di komputermu "
                              "sendiri, tidak ada yang perlu dipasang dan tidak ada yang perlu dibayar."}}}},
};

void Answer(const httplib::Request& request, httplib::Response& response) {
    const auto page = std::ranges::find(Pages, std::string_view(request.path), &Page::Path);
    if (request.method != "GET" || page == Pages.end()) {
        response.status = 404;
        return;
    }
    const std::string wanted = request.get_header_value("Accept-Language");
    auto language = std::ranges::find_if(
        Languages, [&](std::string_view known) { return wanted.starts_with(known.substr(0, 2)); });
    if (language == Languages.end())
        language = Languages.begin();
    const Words& words = page->Wordings.at(static_cast<std::size_t>(language - Languages.begin()));
    response.set_content(fmt::format(R"(<!doctype html>
<html lang="{2}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>{0}</title>
<style>body {{ max-width: 34em; margin: 4em auto; padding: 0 1em; font: 1.1em/1.6 sans-serif;
    color: #3e3440; background: #faf6ee }} h1 {{ color: #d66a4a }}</style>
<h1>{0}</h1>
<p>{1}</p>
</html>
)",
                             words.Title, words.Text, *language),
        "text/html; charset=utf-8");
}

}

WebPages::WebPages()
    : _service(0, Answer) {}

}
