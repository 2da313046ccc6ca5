namespace Vantorix.Game;

/// <summary>The possible contents of a chest, level by level, with the chances that the draw really uses.</summary>
public sealed class ChestOddsView : Component
{
    public Text TitleText = null!;
    public Text LevelText = null!;
    public Button NextButton = null!;
    public Button BackButton = null!;
    public Button CloseButton = null!;
    public List<WheelOddsRow> Cells = [];

    ChestType kind;
    int level;

    protected override void Start()
    {
        NextButton.Clicked.SetOnlyListener(() => ChangeLevel(1));
        BackButton.Clicked.SetOnlyListener(() => ChangeLevel(-1));
        CloseButton.Clicked.SetOnlyListener(Close);
    }

    public void Show(ChestType kind)
    {
        this.kind = kind;
        level = Chests.GetLevel(kind);
        GameObject.SetActive(true);
        TitleText.Value = Localize(Chests.GetTitleKey(kind));
        ShowOdds();
    }

    void ChangeLevel(int step)
    {
        SoundManager.PlayClick();
        level = Math.Clamp(level + step, 1, ChestOdds.MaxLevel);
        ShowOdds();
    }

    /// <summary>
    /// Shows the items in columns. The player gets one item from each slot of the chest, so each slot begins a new row.
    /// </summary>
    void ShowOdds()
    {
        const float CellWidth = 206;
        const float CellHeight = 78;
        const float SlotGap = 12;
        const float Top = 318;
        const int Columns = 3;
        LevelText.Value = Localize("level_number", level);
        BackButton.GameObject.SetActive(level > 1);
        NextButton.GameObject.SetActive(level < ChestOdds.MaxLevel);
        IReadOnlyList<ChestItem[]> slots = Chests.GetSlots(kind, level);
        // All slots of a mythical chest are equal, except for the last one.
        if (kind == ChestType.MythicalChest)
            slots = [slots[0], slots[^1]];

        int cellCount = 0;
        float y = Top;
        foreach (ChestItem[] slot in slots)
        {
            ChestItem[] items = [.. slot.Where(static item => item.Percent > 0)];
            for (int i = 0; i < items.Length; i++)
            {
                int column = i % Columns;
                int row = i / Columns;
                ShowItem(Cells[cellCount], items[i], new Vector2((column - 1) * CellWidth, y - row * CellHeight));
                cellCount++;
            }
            int rowCount = (items.Length + Columns - 1) / Columns;
            y -= rowCount * CellHeight + SlotGap;
        }
        for (int i = cellCount; i < Cells.Count; i++)
            Cells[i].GameObject.SetActive(false);
    }

    static void ShowItem(WheelOddsRow cell, ChestItem item, Vector2 position)
    {
        cell.GameObject.SetActive(true);
        cell.GameObject.Get<UIRect>()!.AnchoredPosition = position;
        cell.Show(Rewards.FindIcon(item.Id), item.AmountText, FormatNumber(item.Percent, "0.#") + "%");
        TooltipTarget.Attach(cell.GameObject, item.Id);
    }

    public void Close()
    {
        SoundManager.PlayClick();
        GameObject.SetActive(false);
    }
}
