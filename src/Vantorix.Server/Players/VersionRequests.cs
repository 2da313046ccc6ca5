namespace Vantorix.Server;

/// <summary>A hundred times the version each: 1.5 is 150.</summary>
public sealed class Versions
{
    /// <summary>Whoever has an older one is told.</summary>
    public int Newest { get; set; }

    /// <summary>Whoever has an older one cannot go on.</summary>
    public int Oldest { get; set; }

    public string Message { get; set; } = "";

    /// <summary>Where the newest one lies.</summary>
    [WebPage]
    public string Page { get; set; } = "";
}

/// <summary>Tells games that are too old for this server.</summary>
public sealed class VersionRequests(SettingsFiles files) : Requests
{
    public CheckVersionResponse Check(Call call, CheckVersionRequest request)
    {
        Versions known = files.Get<Versions>();
        bool force = request.appVersion < known.Oldest;
        return new() { needUpdate = force || request.appVersion < known.Newest, force = force, msg = known.Message, actionLink = known.Page };
    }
}
