/*
 * Lists the string literals of an assembly by walking the user string heap in its file on disk.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace Vantorix.Tests;

static class TextsInCode
{
    public static IEnumerable<string> Read(Assembly program)
    {
        using PEReader file = new(File.OpenRead(program.Location));
        MetadataReader code = file.GetMetadataReader();
        // Offset 0 holds the heap's empty entry, so the walk starts at 1. A nil handle marks the
        // end.
        for (UserStringHandle text = MetadataTokens.UserStringHandle(1); !text.IsNil; text = code.GetNextHandle(text))
            yield return code.GetUserString(text);
    }
}
