using System.Reflection;
using Xunit.Sdk;

namespace Vantorix.Tests;

/// <summary>
/// Fails a test during which the game has logged an exception. The engine catches them, so that players can go on.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NoExceptionsAttribute : BeforeAfterTestAttribute
{
    public override void After(MethodInfo methodUnderTest)
    {
        string[] exceptions = GameTest.TakeExceptions();
        Assert.True(exceptions.Length == 0, string.Join('\n', exceptions.Distinct()));
    }
}
