/*
 * Registers GET routes that answer with three settings files as they stand on disk, one skin
 * variant's set, or the country of a time zone.
 */
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>What everybody may read without saying who he is.</summary>
static class PublicDoors
{
    static readonly string[] Files = ["Remote", "Control", "ProfileLog"];

    public static void Open(WebApplication app)
    {
        SettingsFiles files = app.Services.GetRequiredService<SettingsFiles>();
        // Read runs inside the handler, so each request gets the file's current text.
        foreach (string name in Files)
            app.MapGet(Doors.Settings + name, context => context.Response.WriteAsync(files.Read(name)));
        app.MapGet(Doors.Skins + "sh{ship:int}/sk{skin:int}/va{variant:int}", (int ship, int skin, int variant) => SkinSets.Find(files, ship, skin, variant) is { } set ? Results.Json(set) : Results.NotFound());
        app.MapGet(Doors.Country, context =>
        {
            // A zone that the table lacks still gets a normal answer, with "unknown".
            string country = ZoneCountries.Find(context.Request.Query["zone"].ToString()) ?? "unknown";
            return context.Response.WriteAsync(JsonSerializer.Serialize(new { country }));
        });
    }
}
