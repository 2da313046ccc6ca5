namespace Vantorix.Server;

/// <summary>What went wrong, in a file beside the state. It begins anew when it has grown long.</summary>
public sealed class ServerLog(string folder)
{
    const long LongestFile = 1 << 20;
    readonly string file = Path.Combine(folder, "server.log");

    public void Write(string line)
    {
        lock (file)
        {
            if (File.Exists(file) && new FileInfo(file).Length > LongestFile)
                File.Move(file, file + ".old", overwrite: true);
            File.AppendAllText(file, $"{DateTime.UtcNow:u} {line}\n");
        }
    }
}
