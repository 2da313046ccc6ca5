using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The web addresses that the game uses. An empty one switches its service off.</summary>
public sealed record ServiceSettings(string TimeSite = "", string WebSite = "")
{
    static ServiceSettings? current;

    public static ServiceSettings Current =>
        current ??= Assets.ReadText("Settings/Services") is { } text
            ? JsonSerializer.Deserialize<ServiceSettings>(text, JsonSerializerOptions.Web)!
            : new();
}
