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
            app.MapGet(ServerEndpoints.Settings + name, context => context.Response.WriteAsync(read()));
        Show("Remote", files.ToJson<ChangedSettings>);
        Show("Control", files.ToJson<FeatureSwitches>);
        TurnQueue turns = app.Services.GetRequiredService<TurnQueue>();
        EffectiveSettings playerSettings = app.Services.GetRequiredService<EffectiveSettings>();
        app.MapGet(
            ServerEndpoints.Settings + "ProfileLog",
            async (string? id) => files.ToJson(await turns.Run(() => playerSettings.Of(id ?? "")).ConfigureAwait(false))
        );
        Show("Offers", files.ToJson<OperatorOffers>);
        Show("Guides", files.ToJson<GuidePages>);
        CurrentNewsCards cards = app.Services.GetRequiredService<CurrentNewsCards>();
        app.MapGet(ServerEndpoints.NewsCards, context => context.Response.WriteAsync(cards.ToJson()));
        app.MapGet(
            ServerEndpoints.NewsCards + "/{content}",
            (string content) => cards.FileOf(content) is { } file ? Results.File(file, "image/png") : Results.NotFound()
        );
        app.MapGet(
            ServerEndpoints.SkinVariants + "sh{ship:int}/sk{skin:int}/va{variant:int}",
            (int ship, int skin, int variant) =>
                files.Get<SkinVariants>().Find(ship, skin, variant) is { } colours
                    ? Results.Json(colours)
                    : Results.NotFound()
        );
        app.MapGet(
            ServerEndpoints.SkinVariants + ServerEndpoints.SkinVariantVersion,
            () => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(files.ToJson<SkinVariants>())))
        );
        app.MapGet(
            ServerEndpoints.Country,
            context =>
            {
                string country = ZoneCountries.Find(context.Request.Query["zone"].ToString()) ?? "unknown";
                return context.Response.WriteAsync(JsonSerializer.Serialize(new { country }));
            }
        );
    }
}
