using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Endpoints that anybody may read without authentication.</summary>
static class PublicEndpoints
{
    public static void Open(WebApplication app)
    {
        SettingsFiles files = app.Services.GetRequiredService<SettingsFiles>();
        void Show(string name, Func<string> read) =>
            app.MapGet(Doors.Settings + name, context => context.Response.WriteAsync(read()));
        Show("Remote", files.ToJson<TunedValues>);
        Show("Control", files.ToJson<ControlFirebaseDatabase>);
        TurnQueue turns = app.Services.GetRequiredService<TurnQueue>();
        EffectiveSettings playerSettings = app.Services.GetRequiredService<EffectiveSettings>();
        app.MapGet(
            Doors.Settings + "ProfileLog",
            async (string? id) => files.ToJson(await turns.Run(() => playerSettings.Of(id ?? "")).ConfigureAwait(false))
        );
        Show("Offers", files.ToJson<OperatorOffers>);
        Show("Guides", files.ToJson<GuidePages>);
        NewsCardBook cards = app.Services.GetRequiredService<NewsCardBook>();
        app.MapGet(Doors.Cards, context => context.Response.WriteAsync(cards.ToJson()));
        app.MapGet(
            Doors.Cards + "/{content}",
            (string content) => cards.FileOf(content) is { } file ? Results.File(file, "image/png") : Results.NotFound()
        );
        app.MapGet(
            Doors.Skins + "sh{ship:int}/sk{skin:int}/va{variant:int}",
            (int ship, int skin, int variant) =>
                files.Get<SkinSets>().Find(ship, skin, variant) is { } colours
                    ? Results.Json(colours)
                    : Results.NotFound()
        );
        app.MapGet(
            Doors.Skins + Doors.SkinVersion,
            () => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(files.ToJson<SkinSets>())))
        );
        app.MapGet(
            Doors.Country,
            context =>
            {
                string country = ZoneCountries.Find(context.Request.Query["zone"].ToString()) ?? "unknown";
                return context.Response.WriteAsync(JsonSerializer.Serialize(new { country }));
            }
        );
    }
}
