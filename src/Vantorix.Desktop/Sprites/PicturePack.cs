/*
 * Keeps an index of names, positions and lengths in memory, and fetches a picture's bytes from the
 * disk on request. Write puts the number of pictures and the position of the first one at the
 * start, then the names with their lengths, then the data in the same order. Open works out each
 * position by adding up those lengths, so the two must change together.
 */
using System.Text;

namespace Vantorix.Desktop;

/// <summary>
/// Many compressed pictures by name in one file. Separate files would take a fifth more space, and a disk access for
/// every picture.
/// </summary>
public sealed class PicturePack
{
    readonly string file;
    readonly Dictionary<string, (long At, int Length)> places = [];

    PicturePack(string file) => this.file = file;

    public int Count => places.Count;

    public bool Holds(string name) => places.ContainsKey(name);

    /// <summary>Returns null when the file is missing or damaged.</summary>
    public static PicturePack? Open(string file)
    {
        if (!File.Exists(file))
            return null;
        try
        {
            PicturePack pack = new(file);
            using BinaryReader reader = new(File.OpenRead(file), Encoding.UTF8);
            int count = reader.ReadInt32();
            long at = reader.ReadInt64();
            for (int i = 0; i < count; i++)
            {
                string name = reader.ReadString();
                int length = reader.ReadInt32();
                pack.places[name] = (at, length);
                // Positions are not stored: if the first picture is at 48 and has 100 bytes, the
                // next is at 148.
                at += length;
            }
            // The last picture must end exactly where the file does, so a file cut short or with
            // extra bytes is rejected.
            return at == reader.BaseStream.Length ? pack : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            return null;
        }
    }

    /// <summary>
    /// Opens the file anew on each call, so that calls share no stream position. Returns null for
    /// an unknown name, and also when the file cannot be read or ends too early.
    /// </summary>
    public byte[]? Read(string name)
    {
        if (!places.TryGetValue(name, out (long At, int Length) place))
            return null;
        try
        {
            byte[] data = new byte[place.Length];
            using FileStream stream = File.OpenRead(file);
            stream.Position = place.At;
            stream.ReadExactly(data);
            return data;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Replaces an existing file in one step.</summary>
    public static void Write(string file, IReadOnlyCollection<(string Name, byte[] Data)> pictures)
    {
        string half = file + ".new";
        using (BinaryWriter writer = new(File.Create(half), Encoding.UTF8))
        {
            // The 1 is the length byte that BinaryWriter puts before a name, which is enough for
            // up to 127 bytes of UTF-8. One picture with a 31-byte name gives 4 + 8 + 1 + 31 + 4 =
            // 48.
            int head =
                sizeof(int)
                + sizeof(long)
                + pictures.Sum(static p => 1 + Encoding.UTF8.GetByteCount(p.Name) + sizeof(int));
            writer.Write(pictures.Count);
            writer.Write((long)head);
            foreach ((string name, byte[] data) in pictures)
            {
                writer.Write(name);
                writer.Write(data.Length);
            }
            foreach ((_, byte[] data) in pictures)
                writer.Write(data);
        }
        // Must come after the writer is disposed, which flushes and closes the new file.
        File.Move(half, file, overwrite: true);
    }
}
