/*
 * Shows one stage's number, prize and progress, while MiniBossPopup creates the cards, handles
 * their clicks and switches SelectionMark.
 */
namespace Vantorix.Game;

/// <summary>A stage in the row of prizes of the mini-boss mode.</summary>
public sealed class MiniBossStageCard : Component
{
    public int Stage;
    public GameObject SelectionMark = null!;
    public GameObject ClearedMark = null!;
    public GameObject LockIcon = null!;
    public Text StageText = null!;
    public PrizeTag Prize = null!;
    public Button Button = null!;

    internal void Show(int stage)
    {
        Stage = stage;
        StageText.Value = $"{stage}";
        Prize.Show(MiniBossStages.GetPrize(stage));
        ClearedMark.SetActive(stage <= MiniBossStages.ClearedStages);
        // With 3 cleared stages, cards 1 to 3 have the cleared mark, card 4 has neither, and locks
        // begin at 5.
        LockIcon.SetActive(stage > MiniBossStages.ClearedStages + 1);
    }
}
