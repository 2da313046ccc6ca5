/*
 * Lets the player page through the levels of one chest kind and see what each slot may hold. Show
 * starts at the chest's current level, ChangeLevel moves within 1 and the highest level, and both
 * end in Fill. Fill lays out the whole list anew from a fixed pool of cells.
 */
namespace Vantorix.Game;

/// <summary>The possible contents of a chest, level by level, with the chances that the draw really uses.</summary>
public sealed class ChestPages : Component
{
    public Text txtTitle = null!;
    public Text txtLevel = null!;
    public Button btnNext = null!;
    public Button btnBack = null!;
    public Button btnClose = null!;
    /// <summary>
    /// Reused for each level. The pool needs at least as many cells as the fullest level has items.
    /// </summary>
    public List<WheelOddsRow> rows = [];

    TypeChest kind;
    int level;

    protected override void Start()
    {
        btnNext.OnClick.Set(() => ChangeLevel(1));
        btnBack.OnClick.Set(() => ChangeLevel(-1));
        btnClose.OnClick.Set(Close);
    }

    public void Show(TypeChest kind)
    {
        this.kind = kind;
        level = Chests.LevelOf(kind);
        GameObject.SetActive(true);
        txtTitle.Value = Localize(ChestRow.Titles[(int)kind]);
        Fill();
    }

    void ChangeLevel(int by)
    {
        SoundManager.PlayClick();
        level = Math.Clamp(level + by, 1, ChestOdds.MaxLevel);
        Fill();
    }

    /// <summary>Starts a new row for each slot. Equal slots are shown once.</summary>
    void Fill()
    {
        const float CellWidth = 206;
        const float CellHeight = 78;
        const float SlotGap = 12;
        const float Top = 318;
        const int Columns = 3;
        txtLevel.Value = Localize("grade_with_value", level);
        btnBack.GameObject.SetActive(level > 1);
        btnNext.GameObject.SetActive(level < ChestOdds.MaxLevel);
        IReadOnlyList<ChestItem[]> slots = Chests.SlotsOf(kind, level);
        // The first slot stands for all the equal ones, and the last is the key slot.
        if (kind == TypeChest.MythicalChest)
            slots = [slots[0], slots[^1]];

        int usedRows = 0;
        float y = Top;
        foreach (ChestItem[] slot in slots)
        {
            // Drops entries with no chance, such as the pilot recharge for a player without a
            // pilot.
            ChestItem[] items = [.. slot.Where(static item => item.Percent > 0)];
            for (int i = 0; i < items.Length; i++)
            {
                WheelOddsRow cell = rows[usedRows++];
                cell.GameObject.SetActive(true);
                // Columns 0, 1 and 2 give x = -206, 0 and 206. The integer division must come
                // before the multiplication to yield whole rows.
                cell.GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(
                    (i % Columns - 1) * CellWidth,
                    y - i / Columns * CellHeight
                );
                cell.Show(Rewards.Icon(items[i].Id), items[i].AmountText, Number(items[i].Percent, "0.#") + "%");
                TooltipTarget.Attach(cell.GameObject, items[i].Id);
            }
            // Rounds up: five items take (5 + 2) / 3 = 2 lines, so the next slot starts 2 * 78 +
            // 12 = 168 lower.
            int lines = (items.Length + Columns - 1) / Columns;
            y -= lines * CellHeight + SlotGap;
        }
        for (int i = usedRows; i < rows.Count; i++)
            rows[i].GameObject.SetActive(false);
    }

    public void Close()
    {
        SoundManager.PlayClick();
        GameObject.SetActive(false);
    }
}
