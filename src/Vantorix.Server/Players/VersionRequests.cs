using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>Game versions, multiplied by 100: 150 stands for 1.5.</summary>
public sealed class Versions
{
    /// <summary>Players with an older version are told to update.</summary>
    public int Newest { get; set; }

    /// <summary>Players with an older version cannot continue.</summary>
    [JsonPropertyName("Oldest")]
    public int OldestAllowed { get; set; }

    public string Message { get; set; } = "";

    /// <summary>Download page of the newest version.</summary>
    [JsonPropertyName("Page")]
    [WebPage]
    public string DownloadPage { get; set; } = "";
}

/// <summary>Tells games whether they are too old for this server.</summary>
public sealed class VersionRequests(SettingsFiles files) : RequestGroup
{
    public CheckVersionResponse Check(Sender sender, CheckVersionRequest request)
    {
        Versions versions = files.Get<Versions>();
        bool isTooOld = request.GameVersion < versions.OldestAllowed;
        return new()
        {
            ShouldUpdate = isTooOld || request.GameVersion < versions.Newest,
            IsUpdateRequired = isTooOld,
            OperatorMessage = versions.Message,
            DownloadPage = versions.DownloadPage,
        };
    }
}
