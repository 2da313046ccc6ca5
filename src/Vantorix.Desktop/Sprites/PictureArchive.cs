using System.Text;

namespace Vantorix.Desktop;

/// <summary>
/// Many compressed pictures by name in one file. Separate files would take a fifth more space, and a disk access for
/// every picture. The file begins with the number of pictures and the position of the first one, then come the names
/// and lengths of all pictures, and then the pictures themselves.
/// </summary>
public sealed class PictureArchive
{
    readonly string file;
    readonly Dictionary<string, (long Offset, int Length)> entries = [];

    PictureArchive(string file) => this.file = file;

    public int Count => entries.Count;

    public bool Contains(string name) => entries.ContainsKey(name);

    /// <summary>Returns null when the file is missing or damaged.</summary>
    public static PictureArchive? Open(string file)
    {
        if (!File.Exists(file))
            return null;
        try
        {
            PictureArchive archive = new(file);
            using BinaryReader reader = new(File.OpenRead(file), Encoding.UTF8);
            int count = reader.ReadInt32();
            long offset = reader.ReadInt64();
            for (int i = 0; i < count; i++)
            {
                string name = reader.ReadString();
                int length = reader.ReadInt32();
                archive.entries[name] = (offset, length);
                offset += length;
            }
            bool isComplete = offset == reader.BaseStream.Length;
            return isComplete ? archive : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            return null;
        }
    }

    public byte[]? Read(string name)
    {
        if (!entries.TryGetValue(name, out (long Offset, int Length) place))
            return null;
        try
        {
            byte[] data = new byte[place.Length];
            using FileStream stream = File.OpenRead(file);
            stream.Position = place.Offset;
            stream.ReadExactly(data);
            return data;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>
    /// Creates an archive. An existing one is replaced in one step, so that it is never half-written.
    /// </summary>
    public static void Write(string file, IReadOnlyCollection<(string Name, byte[] Data)> pictures)
    {
        // A name of up to 127 bytes is written after one byte with its length.
        const int LengthOfNameLength = 1;
        string newFile = file + ".new";
        using (BinaryWriter writer = new(File.Create(newFile), Encoding.UTF8))
        {
            int entriesLength = pictures.Sum(static p =>
                LengthOfNameLength + Encoding.UTF8.GetByteCount(p.Name) + sizeof(int)
            );
            long headerLength = sizeof(int) + sizeof(long) + entriesLength;
            writer.Write(pictures.Count);
            writer.Write(headerLength);
            foreach ((string name, byte[] data) in pictures)
            {
                writer.Write(name);
                writer.Write(data.Length);
            }
            foreach ((_, byte[] data) in pictures)
                writer.Write(data);
        }
        File.Move(newFile, file, overwrite: true);
    }
}
