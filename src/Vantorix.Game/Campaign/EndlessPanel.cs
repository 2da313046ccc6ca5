using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The page of the endless mode on the map. It shows the current stage with the waves survived so far, and the rewards
/// of all stages.
/// </summary>
public sealed class EndlessPanel : Component
{
    public Text StageText = null!;
    public Text ProgressText = null!;
    public Text PointsText = null!;
    public Image ProgressImage = null!;
    public ScrollRect StageList = null!;
    public Transform StageContainer = null!;
    public Button PlayButton = null!;
    public Button RankingButton = null!;

    readonly List<StageCell> stageCells = [];

    protected override void OnEnable()
    {
        // There is no next stage to show if the player has completed all of them.
        EndlessProgress.RepeatLastStage();
        EndlessStage stage = EndlessProgress.CurrentStage;
        int passedWaves = Math.Min(EndlessProgress.GetMostPassedWaves(), stage.LastWave);
        StageText.Value = Localize("endless_stage", EndlessProgress.StageNumber);
        ProgressText.Value = string.Create(CultureInfo.InvariantCulture, $"{passedWaves}/{stage.LastWave}");
        ProgressImage.Fill = (float)passedWaves / stage.LastWave;
        PointsText.Value = Localize("txt_endless_points", FormatNumber(EndlessProgress.Points));
        PlayButton.Clicked.SetOnlyListener(ClickPlayEndless);
        RankingButton.Clicked.SetOnlyListener(static () =>
        {
            SoundManager.PlayClick();
            AllTimeRankingPopup.Instance.ShowEndless();
        });
        ShowStages(EndlessProgress.StageNumber);
        CallLater(nameof(ScrollToCurrentStage), 0.02f, unscaled: true);
    }

    void ShowStages(int current)
    {
        for (int number = 1; number <= EndlessStage.All.Length; number++)
        {
            if (stageCells.Count < number)
                stageCells.Add(Templates.Create("UI/StageCell", parent: StageContainer).Get<StageCell>()!);
            EndlessStage stage = EndlessStage.Get(number);
            StageCell cell = stageCells[number - 1];
            cell.Show(
                new Prize(stage.Reward, stage.RewardAmount),
                GetState(number, current),
                () => ItemInfoPopup.Show(stage.Reward),
                number.ToString(CultureInfo.InvariantCulture)
            );
            if (number == current)
                cell.Frame.Sprite = Sprite.Load("ui/frame-legend");
        }
    }

    static TaskState GetState(int stage, int current)
    {
        if (stage < current)
            return TaskState.Claimed;
        return stage == current ? TaskState.Open : TaskState.Locked;
    }

    /// <summary>
    /// Scrolls until the current stage and the next one are visible. Called a moment after opening, when the positions
    /// of the cells are known.
    /// </summary>
    void ScrollToCurrentStage()
    {
        int nextStage = Math.Min(EndlessProgress.StageNumber + 1, stageCells.Count);
        StageList.ScrollTo(stageCells[nextStage - 1].Get<UIRect>()!);
    }

    static void ClickPlayEndless()
    {
        SoundManager.PlayClick();
        LoadoutPopup.Instance.Show(isEndless: true);
    }
}
