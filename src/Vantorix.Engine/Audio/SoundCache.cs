using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Engine;

/// <summary>Finished sounds on disk, named after what they are made of. A broken or missing file is simply made again.</summary>
static class SoundCache
{
    /// <summary>Grows when the same text would sound different.</summary>
    const int Version = 1;

    /// <summary>Empty: nothing is kept.</summary>
    public static string Folder { get; set; } = "";

    static string FileOf(IRecipe recipe)
    {
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes($"{Version}\n{recipe.Text}"));
        return Path.Combine(Folder, Convert.ToHexStringLower(hash.AsSpan(0, 12)) + ".pcm");
    }

    public static short[]? Load(IRecipe recipe)
    {
        if (Folder == "")
            return null;
        try
        {
            string file = FileOf(recipe);
            if (!File.Exists(file))
                return null;
            byte[] bytes = File.ReadAllBytes(file);
            return bytes.Length == StereoBuffer.FramesIn(recipe.Seconds) * 4 ? MemoryMarshal.Cast<byte, short>(bytes).ToArray() : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public static void Save(IRecipe recipe, short[] samples)
    {
        if (Folder == "")
            return;
        try
        {
            Directory.CreateDirectory(Folder);
            string file = FileOf(recipe), half = $"{file}.{Environment.ProcessId}";
            File.WriteAllBytes(half, MemoryMarshal.AsBytes(samples.AsSpan()));
            File.Move(half, file, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Sounds can not be kept in {Folder}: {error.Message}");
            Folder = "";
        }
    }

    /// <summary>Takes away what no text asks for any more.</summary>
    public static void Tidy(IEnumerable<IRecipe> recipes)
    {
        if (Folder == "" || !Directory.Exists(Folder))
            return;
        HashSet<string> wanted = [.. recipes.Select(FileOf)];
        foreach (string file in Directory.GetFiles(Folder, "*.pcm"))
        {
            if (!wanted.Contains(file))
                File.Delete(file);
        }
    }
}
