/*
 * Registers GET routes for settings, news cards, skin colours and the country of a time zone. Map
 * fetches SettingsFiles once and passes it to the helpers that need it. Handlers ask the services
 * for data on each request, so a valid edit to a settings file shows in the next answer.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Endpoints that anybody may read without authentication.</summary>
static class PublicEndpoints
{
    public static void Map(WebApplication app)
    {
        SettingsFiles files = app.Services.GetRequiredService<SettingsFiles>();
        MapSettings(app, files);
        MapNewsCards(app);
        MapSkinVariants(app, files);
        MapCountry(app);
    }

    /// <summary>Settings that games read by name.</summary>
    static void MapSettings(WebApplication app, SettingsFiles files)
    {
        // Takes a delegate because the JSON must be made per request; a ready string would freeze
        // the settings at startup.
        void MapFile(string name, Func<string> read) =>
            app.MapGet(ServerEndpoints.Settings + name, context => context.Response.WriteAsync(read()));
        MapFile("Remote", files.ToJson<ChangedSettings>);
        MapFile("Control", files.ToJson<FeatureSwitches>);
        MapFile("Offers", files.ToJson<OperatorOffers>);
        MapFile("Guides", files.ToJson<GuidePages>);
        // These can differ from player to player.
        TurnQueue turns = app.Services.GetRequiredService<TurnQueue>();
        EffectiveSettings playerSettings = app.Services.GetRequiredService<EffectiveSettings>();
        // The nullable id lets a request without one through. Changes from Players.json go on
        // first and those of the clan last, so the clan's value wins where both set one. Only the
        // lookup runs through the queue; the JSON is made afterwards.
        app.MapGet(
            ServerEndpoints.Settings + "ProfileLog",
            async (string? id) =>
                files.ToJson(await turns.Run(() => playerSettings.Get(id ?? "")).ConfigureAwait(false))
        );
    }

    /// <summary>The operator's news cards, and their pictures by hash.</summary>
    static void MapNewsCards(WebApplication app)
    {
        CurrentNewsCards cards = app.Services.GetRequiredService<CurrentNewsCards>();
        app.MapGet(ServerEndpoints.NewsCards, context => context.Response.WriteAsync(cards.ToJson()));
        app.MapGet(
            ServerEndpoints.NewsCards + "/{hash}",
            (string hash) => cards.FindFile(hash) is { } file ? Results.File(file, "image/png") : Results.NotFound()
        );
    }

    /// <summary>Colours of single skin variants, and a hash of all of them.</summary>
    static void MapSkinVariants(WebApplication app, SettingsFiles files)
    {
        // For sh3/sk2/va1, Find tries the key "3/2/1" and then "1"; if both are missing, the
        // answer is 404.
        app.MapGet(
            ServerEndpoints.SkinVariants + "sh{ship:int}/sk{skin:int}/va{variant:int}",
            (int ship, int skin, int variant) =>
                files.Get<SkinVariants>().Find(ship, skin, variant) is { } colours
                    ? Results.Json(colours)
                    : Results.NotFound()
        );
        // The hash covers the merged settings as JSON, so new spacing in the operator's file
        // leaves it unchanged, while a changed colour alters it.
        app.MapGet(
            ServerEndpoints.SkinVariants + ServerEndpoints.SkinVariantVersion,
            () => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(files.ToJson<SkinVariants>())))
        );
    }

    /// <summary>The country of a time zone.</summary>
    static void MapCountry(WebApplication app) =>
        app.MapGet(
            ServerEndpoints.Country,
            context =>
            {
                string country = ZoneCountries.Find(context.Request.Query["zone"].ToString()) ?? "unknown";
                return context.Response.WriteAsync(JsonSerializer.Serialize(new { country }));
            }
        );
}
