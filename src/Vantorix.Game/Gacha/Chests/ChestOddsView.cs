namespace Vantorix.Game;

/// <summary>The possible contents of a chest, level by level, with the chances that the draw really uses.</summary>
public sealed class ChestOddsView : Component
{
    public Text TitleText = null!;
    public Text LevelText = null!;
    public Button NextButton = null!;
    public Button BackButton = null!;
    public Button CloseButton = null!;
    public List<WheelOddsRow> Rows = [];

    ChestType kind;
    int level;

    protected override void Start()
    {
        NextButton.OnClick.SetOnlyListener(() => ChangeLevel(1));
        BackButton.OnClick.SetOnlyListener(() => ChangeLevel(-1));
        CloseButton.OnClick.SetOnlyListener(Close);
    }

    public void Show(ChestType kind)
    {
        this.kind = kind;
        level = Chests.LevelOf(kind);
        GameObject.SetActive(true);
        TitleText.Value = Localize(ChestRow.TitleKeys[(int)kind]);
        ShowOdds();
    }

    void ChangeLevel(int by)
    {
        SoundManager.PlayClick();
        level = Math.Clamp(level + by, 1, ChestOdds.MaxLevel);
        ShowOdds();
    }

    /// <summary>Starts a new row for each slot. Equal slots are shown once.</summary>
    void ShowOdds()
    {
        const float CellWidth = 206;
        const float CellHeight = 78;
        const float SlotGap = 12;
        const float Top = 318;
        const int Columns = 3;
        LevelText.Value = Localize("grade_with_value", level);
        BackButton.GameObject.SetActive(level > 1);
        NextButton.GameObject.SetActive(level < ChestOdds.MaxLevel);
        IReadOnlyList<ChestItem[]> slots = Chests.SlotsOf(kind, level);
        if (kind == ChestType.MythicalChest)
            slots = [slots[0], slots[^1]];

        int usedRows = 0;
        float y = Top;
        foreach (ChestItem[] slot in slots)
        {
            ChestItem[] items = [.. slot.Where(static item => item.Percent > 0)];
            for (int i = 0; i < items.Length; i++)
            {
                WheelOddsRow cell = Rows[usedRows++];
                cell.GameObject.SetActive(true);
                cell.GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(
                    (i % Columns - 1) * CellWidth,
                    y - i / Columns * CellHeight
                );
                cell.Show(Rewards.Icon(items[i].Id), items[i].AmountText, Number(items[i].Percent, "0.#") + "%");
                TooltipTarget.Attach(cell.GameObject, items[i].Id);
            }
            int lines = (items.Length + Columns - 1) / Columns;
            y -= lines * CellHeight + SlotGap;
        }
        for (int i = usedRows; i < Rows.Count; i++)
            Rows[i].GameObject.SetActive(false);
    }

    public void Close()
    {
        SoundManager.PlayClick();
        GameObject.SetActive(false);
    }
}
