using System.Buffers;
using MessagePack;

namespace Vantorix.Protocol;

/// <summary>
/// Serialises records as maps from member names to values. Unknown members are skipped, missing ones keep their
/// default.
/// </summary>
public static class MessageFormat
{
    /// <summary>Name of the member that holds the type of a request, the same on all servers.</summary>
    const string RequestTypeMember = "type";

    public static byte[] Pack(object record)
    {
        ArrayBufferWriter<byte> bytes = new();
        MessagePackWriter writer = new(bytes);
        ValueFormat.GetFormat(record.GetType()).Write(ref writer, record);
        writer.Flush();
        return bytes.WrittenSpan.ToArray();
    }

    /// <exception cref="FormatException">The bytes are not a valid record of this type.</exception>
    public static T Unpack<T>(ReadOnlyMemory<byte> bytes)
        where T : class
    {
        try
        {
            MessagePackReader reader = new(bytes);
            return (T?)ValueFormat.GetFormat(typeof(T)).Read(ref reader)
                ?? throw new FormatException($"the {typeof(T).Name} is missing");
        }
        catch (Exception error) when (IsFormatError(error))
        {
            throw new FormatException($"Cannot read a {typeof(T).Name}: {error.Message}");
        }
    }

    /// <summary>Reads the request type without parsing the rest; null if the bytes are not a request.</summary>
    public static int? ReadRequestType(ReadOnlyMemory<byte> bytes)
    {
        try
        {
            MessagePackReader reader = new(bytes);
            for (int membersLeft = reader.ReadMapHeader(); membersLeft > 0; membersLeft--)
            {
                if (reader.ReadString() == RequestTypeMember)
                    return reader.ReadInt32();
                reader.Skip();
            }
        }
        catch (Exception error) when (IsFormatError(error))
        {
            // Malformed data that no game has sent.
        }
        return null;
    }

    static bool IsFormatError(Exception error) =>
        error
            is MessagePackSerializationException
                or EndOfStreamException
                or OverflowException
                or InvalidOperationException
                or ArgumentException
                or InsufficientExecutionStackException;
}
