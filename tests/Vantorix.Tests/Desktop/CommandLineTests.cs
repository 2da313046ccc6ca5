/*
 * Checks that the options for a restart lose --scene together with its value and keep the others
 * in order.
 */
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class CommandLineTests
{
    [Fact]
    public void Restart_with_another_saved_game_does_not_open_the_test_scene_again() =>
        Assert.Equal(
            ["--profile", "anna", "--mute"],
            CommandLine.GetRestartOptions(["--profile", "anna", "--scene", "Player8", "--mute"])
        );
}
