/*
 * Checks that an unusable port or hurry value raises a FormatException whose message quotes that
 * value, and that asking the launcher for help yields exit code 0.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

public class ServerOptionsTests
{
    [Theory]
    [InlineData("--port", "70000")]
    [InlineData("--port", "-1")]
    [InlineData("--hurry", "NaN")]
    [InlineData("--hurry", "0")]
    [InlineData("--hurry", "-5")]
    public void Invalid_command_line_option_is_reported_with_its_value(string option, string value) =>
        Assert.Contains(value, Assert.Throws<FormatException>(() => ServerOptions.Parse([option, value])).Message);

    [Fact]
    public async Task Help_option_ends_with_exit_code_0() => Assert.Equal(0, await Launcher.Run(["--help"]));
}
