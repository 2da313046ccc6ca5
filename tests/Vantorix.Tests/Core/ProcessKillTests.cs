/*
 * Checks that a save survives the death of the process that writes it. The test starts this
 * program again with the command word, and the child then writes a growing number without end. The
 * parent waits for its first line, kills it at a random moment and reads the same folder itself.
 * Each round continues from the save that the last one left.
 */
using System.Diagnostics;

namespace Vantorix.Tests;

public class ProcessKillTests
{
    internal const string Command = "write-until-killed";

    /// <summary>Runs in a separate process, which the test kills.</summary>
    internal static void WriteUntilKilled(string folder)
    {
        Log.HasConsoleOutput = false;
        SavedValues.Folder = folder;
        SaveData.OpenWithoutBoot();
        int round = SaveData.GetInt("first");
        for (bool hasTold = false; ; hasTold = true)
        {
            round++;
            SaveData.SetInt("first", round, canWait: false);
            // The length changes with each round, so the file that a kill interrupts is not always
            // the same size.
            SaveData.SetString("padding", new string('x', round % 50_000));
            ProtectedData.Set("LastDC", round);
            World.RunFrame();
            if (hasTold)
                continue;
            // Wait for the first write, so that each process saves something new, however slow the disk is.
            SpinWait.SpinUntil(static () => !SavedValues.IsWriting);
            Console.WriteLine("writing");
        }
    }

    [Fact]
    public void Killing_the_game_during_a_save_leaves_either_the_old_or_the_new_save() => KillWhileSaving(8);

    [Fact]
    [Trait("Category", "Slow")]
    public void Killing_the_game_200_times_loses_no_saved_data() => KillWhileSaving(200);

    static void KillWhileSaving(int times)
    {
        string folder = TestProfile.CreateFolder();
        int last = 0;
        for (int i = 0; i < times; i++)
        {
            using Process game = TestProcess.Start(TestProcess.Tests, Command, folder);
            Assert.Equal("writing", game.StandardOutput.ReadLine());
            Thread.Sleep(Random.Shared.Next(25));
            game.Kill();
            game.WaitForExit();

            World.Reset();
            SavedValues.Folder = folder;
            SaveData.OpenWithoutBoot();
            int first = SaveData.GetInt("first");
            // Both values were set to the same round, so a mixture of two saves would show as a
            // difference; a lost save would show as no progress.
            Assert.True(
                first > last && first == ProtectedData.Get("LastDC"),
                $"kill {i}: {first} and {ProtectedData.Get("LastDC")} after {last}"
            );
            last = first;
        }
    }
}
