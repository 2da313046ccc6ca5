/*
 * Checks that the save backup can undo a replaced, deleted or newly begun game. Campaign level 30
 * marks the old save, and 0 marks an empty one.
 */
namespace Vantorix.Tests;

public class SaveBackupTests : GameTest
{
    [Fact]
    public void Replaced_save_and_current_save_can_be_swapped_back_and_forth()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        SaveBackup.StoreBackup();
        SaveData.DeleteAll(false);
        Assert.Equal(0, ProtectedData.Get(SaveKeys.CampaignLevel));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, ProtectedData.Get(SaveKeys.CampaignLevel));
        // Restoring swaps the two saves, so a second call brings back the empty one.
        Assert.True(SaveBackup.Restore());
        Assert.Equal(0, ProtectedData.Get(SaveKeys.CampaignLevel));
    }

    [Fact]
    public void Unreadable_pasted_save_changes_neither_the_current_save_nor_the_backup()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        Assert.True(SaveBackup.Replace("{}"));
        // The successful call before has put level 30 into the backup. This failed one must leave
        // it there.
        Assert.False(SaveBackup.Replace("no data"));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, ProtectedData.Get(SaveKeys.CampaignLevel));
    }

    /// <summary>Declining a new device id must not overwrite the backup with the current save.</summary>
    [Fact]
    public void Backup_is_replaced_only_when_a_new_game_actually_begins()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        ProgressSync.StartNewGame(null);
        // Only asks for confirmation. A backup made at this point would hold the new game, and
        // level 30 would be lost.
        new GameObject("Menu").Add<SupportMenu>().ClickNewDeviceId();
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, ProtectedData.Get(SaveKeys.CampaignLevel));
    }
}
