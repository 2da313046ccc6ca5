using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Engine;

/// <summary>
/// Rendered sounds on disk, named by a hash of their text. A broken or missing file is simply rendered again.
/// </summary>
static class SoundCache
{
    /// <summary>Must be increased when the same text renders to a different sound.</summary>
    const int Version = 2;

    /// <summary>Shared by all players who use this account of the computer. Empty when nothing can be stored.</summary>
    static string folder = Path.Combine(
        Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.DoNotVerify
        ),
        "Vantorix",
        "Cache",
        "Sounds"
    );

    static string GetPath(ISoundRecipe recipe)
    {
        const int HashLength = 12;
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes($"{Version}\n{recipe.Text}"));
        return Path.Combine(folder, Convert.ToHexStringLower(hash.AsSpan(0, HashLength)) + ".pcm");
    }

    public static short[]? Load(ISoundRecipe recipe)
    {
        if (folder == "")
            return null;
        try
        {
            FileInfo file = new(GetPath(recipe));
            short[] samples = new short[StereoBuffer.SecondsToFrames(recipe.Seconds) * 2];
            if (!file.Exists || file.Length != samples.Length * sizeof(short))
                return null;
            using FileStream stream = file.OpenRead();
            stream.ReadExactly(MemoryMarshal.AsBytes(samples.AsSpan()));
            return samples;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public static void Save(ISoundRecipe recipe, short[] samples)
    {
        if (folder == "")
            return;
        try
        {
            Directory.CreateDirectory(folder);
            string file = GetPath(recipe);
            string unfinished = $"{file}.{Environment.ProcessId}";
            File.WriteAllBytes(unfinished, MemoryMarshal.AsBytes(samples.AsSpan()));
            File.Move(unfinished, file, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Cannot cache sounds in {folder}: {error.Message}");
            folder = "";
        }
    }

    /// <summary>Deletes the files of sounds that are no longer in the texts.</summary>
    public static void DeleteUnused(IEnumerable<ISoundRecipe> recipes)
    {
        if (folder == "" || !Directory.Exists(folder))
            return;
        HashSet<string> usedFiles = [.. recipes.Select(GetPath)];
        foreach (string file in Directory.GetFiles(folder, "*.pcm").Where(f => !usedFiles.Contains(f)))
        {
            try
            {
                File.Delete(file);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                return;
            }
        }
    }
}
