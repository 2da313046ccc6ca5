using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Tells games that are too old for this server. Which ones they are stands in its settings.</summary>
public sealed class VersionRequests(SettingsFiles files) : Requests
{
    /// <param name="Newest">Whoever has an older one is told.</param>
    /// <param name="Oldest">Whoever has an older one cannot go on.</param>
    sealed record Versions(int Newest, int Oldest, string Message);

    public CheckVersionResponse Check(Call call, CheckVersionRequest request)
    {
        Versions known = JsonSerializer.Deserialize<Versions>(files.Read("Versions"), JsonSerializerOptions.Web)!;
        return new() { needUpdate = request.appVersion < known.Newest, force = request.appVersion < known.Oldest, msg = known.Message };
    }
}
