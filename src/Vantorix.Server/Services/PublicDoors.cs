using System.Text.Json;

namespace Vantorix.Server;

/// <summary>What everybody may read without saying who he is.</summary>
static class PublicDoors
{
    static readonly string[] Files = ["Remote", "Control", "ProfileLog"];

    static readonly Lazy<Dictionary<string, string>> CountryOfZone = new(ReadZones);

    public static void Open(WebApplication app)
    {
        SettingsFiles files = app.Services.GetRequiredService<SettingsFiles>();
        foreach (string name in Files)
            app.MapGet(Doors.Settings + name, context => context.Response.WriteAsync(files.Read(name)));
        app.MapGet(Doors.Country, context =>
        {
            string country = CountryOfZone.Value.GetValueOrDefault(context.Request.Query["zone"].ToString(), "unknown");
            return context.Response.WriteAsync(JsonSerializer.Serialize(new { country }));
        });
    }

    /// <summary>The system knows in which country each time zone lies.</summary>
    static Dictionary<string, string> ReadZones()
    {
        const string Table = "/usr/share/zoneinfo/zone.tab";
        if (!File.Exists(Table))
            return [];
        return File.ReadLines(Table).Where(static line => !line.StartsWith('#')).Select(static line => line.Split('\t'))
            .ToDictionary(static columns => columns[2], static columns => columns[0].ToLowerInvariant());
    }
}
