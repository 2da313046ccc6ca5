namespace Vantorix.Tests;

/// <summary>The commands for tests that start this assembly as a separate process.</summary>
static class Program
{
    static void Main(string[] args)
    {
        switch (args)
        {
            case [DataTests.Command, string folder]:
                DataTests.Check(folder);
                break;
            case [ProcessKillTests.Command, string folder]:
                ProcessKillTests.WriteUntilKilled(folder);
                break;
        }
    }
}
