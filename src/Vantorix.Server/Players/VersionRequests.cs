namespace Vantorix.Server;

/// <summary>Game versions, multiplied by 100: 150 stands for 1.5.</summary>
public sealed class Versions
{
    /// <summary>Players with an older version are told to update.</summary>
    public int Newest { get; set; }

    /// <summary>Players with an older version cannot continue.</summary>
    public int Oldest { get; set; }

    public string Message { get; set; } = "";

    /// <summary>Download page of the newest version.</summary>
    [WebPage]
    public string Page { get; set; } = "";
}

/// <summary>Tells games whether they are too old for this server.</summary>
public sealed class VersionRequests(SettingsFiles files) : Requests
{
    public CheckVersionResponse Check(Call call, CheckVersionRequest request)
    {
        Versions versions = files.Get<Versions>();
        bool force = request.appVersion < versions.Oldest;
        return new()
        {
            needUpdate = force || request.appVersion < versions.Newest,
            force = force,
            msg = versions.Message,
            actionLink = versions.Page,
        };
    }
}
