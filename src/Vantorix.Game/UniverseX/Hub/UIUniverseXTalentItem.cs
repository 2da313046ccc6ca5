namespace Vantorix.Game;

/// <summary>A row of the talent tree, with one talent in the middle and at most one on each side.</summary>
public sealed class UIUniverseXTalentItem : MGRecyclableListCell<int>
{
    /// <summary>In the order of <see cref="TALENT_SIDE"/>.</summary>
    public UIUniverseXTalentObject[] talents = [];

    /// <summary>Row number, counted from 1. A locked weapon tells the player which row unlocks it.</summary>
    public Text number = null!;

    public override void ConfigureCell(int data, int cellIndex)
    {
        base.ConfigureCell(data, cellIndex);
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (_cellIndex < 0)
            return;
        number.Value = Number(1 + _data);
        for (int side = 0; side < talents.Length; side++)
            talents[side].Show(UniverseXTalent.Find(_data, (TALENT_SIDE)side));
    }
}
