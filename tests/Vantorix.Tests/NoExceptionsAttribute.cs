using System.Reflection;
using Xunit.Sdk;

namespace Vantorix.Tests;

/// <summary>
/// Fails a test during which the game has logged an exception. The engine catches them, so that players can go on.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NoExceptionsAttribute : BeforeAfterTestAttribute
{
    readonly List<string> exceptions = [];

    public override void Before(MethodInfo methodUnderTest)
    {
        exceptions.Clear();
        Log.Written += Note;
    }

    public override void After(MethodInfo methodUnderTest)
    {
        Log.Written -= Note;
        Assert.True(exceptions.Count == 0, string.Join('\n', exceptions.Distinct()));
    }

    void Note(LogKind kind, string text)
    {
        if (kind == LogKind.Exception)
            exceptions.Add(text);
    }
}
