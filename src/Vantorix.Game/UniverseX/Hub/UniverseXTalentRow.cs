namespace Vantorix.Game;

/// <summary>A row of the talent tree, with one talent in the middle and at most one on each side.</summary>
public sealed class UniverseXTalentRow : RecycledRow<int>
{
    /// <summary>In the order of <see cref="TalentSide"/>.</summary>
    public UniverseXTalentButton[] TalentButtons = [];

    /// <summary>Row number, counted from 1. A locked weapon tells the player which row unlocks it.</summary>
    public Text RowNumberText = null!;

    public override void ShowEntry(int entry, int index)
    {
        base.ShowEntry(entry, index);
        Refresh();
    }

    public void Refresh()
    {
        if (EntryIndex < 0)
            return;
        RowNumberText.Value = FormatNumber(1 + Entry);
        for (int side = 0; side < TalentButtons.Length; side++)
            TalentButtons[side].Show(UniverseXTalentTree.Find(Entry, (TalentSide)side));
    }
}
