namespace Vantorix.Server;

/// <summary>The files that the operator may change: read anew each time, so that a change holds at once.</summary>
public sealed class SettingsFiles(ServerOptions options)
{
    const string Folder = "Settings";

    public string Read(string name)
    {
        string own = Path.Combine(options.Folder, Folder, name + ".json");
        return File.ReadAllText(File.Exists(own) ? own : Path.Combine(AppContext.BaseDirectory, Folder, name + ".json"));
    }
}
