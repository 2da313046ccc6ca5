namespace Vantorix.Game;

/// <summary>A stage in the row of prizes of the mini-boss mode.</summary>
public sealed class UIItemRewardMiniBoss : Component
{
    public int numStage;

    /// <summary>Marks the selected stage.</summary>
    public GameObject currentObj = null!;
    public GameObject doneObj = null!;
    public GameObject lockObj = null!;
    public Text txtStage = null!;
    public PrizeTag prize = null!;
    public Button button = null!;

    internal void Show(int stage)
    {
        numStage = stage;
        txtStage.Value = $"{stage}";
        prize.Show(MiniBossLadder.PrizeOf(stage));
        doneObj.SetActive(stage <= MiniBossLadder.ClearedStages);
        lockObj.SetActive(stage > MiniBossLadder.ClearedStages + 1);
    }
}
