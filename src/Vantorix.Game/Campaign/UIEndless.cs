using System.Globalization;

namespace Vantorix.Game;

/// <summary>The endless mode on the map: the current stage, its progress, and the rewards of all stages.</summary>
public sealed class UIEndless : Component
{
    public Text txtStage = null!;
    public Text txtProgress = null!;
    public Text txtPoints = null!;
    public Image progress = null!;
    public ScrollRect stages = null!;
    public Transform all = null!;
    public Button btnPlayEndless = null!;
    public Button btnRanking = null!;

    readonly List<StageCell> cells = [];

    protected override void OnEnable()
    {
        EndlessLevelGenerator.RepeatLastStage();
        EndlessMilestone stage = EndlessLevelGenerator.Current;
        int highest = Math.Min(EndlessLevelGenerator.GetHighestWave(), stage.Target);
        txtStage.Value = Localize("stage_number", EndlessLevelGenerator.GetSaveMileStone);
        txtProgress.Value = string.Create(CultureInfo.InvariantCulture, $"{highest}/{stage.Target}");
        progress.Fill = (float)highest / stage.Target;
        txtPoints.Value = Localize("txt_endless_points", Number(EndlessLevelGenerator.Points));
        btnPlayEndless.OnClick.Set(ClickPlayEndless);
        btnRanking.OnClick.Set(static () =>
        {
            SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            UITourLeaderboard.Instance.ShowEndless();
        });
        ShowStages(EndlessLevelGenerator.GetSaveMileStone);
        Invoke(nameof(ShowCurrent), 0.02f, unscaled: true);
    }

    void ShowStages(int current)
    {
        for (int number = 1; number <= EndlessMilestone.All.Length; number++)
        {
            if (cells.Count < number)
                cells.Add(Templates.Create("UI/StageCell", parent: all).Get<StageCell>()!);
            EndlessMilestone stage = EndlessMilestone.All[number - 1];
            TaskState state =
                number < current ? TaskState.Done
                : number == current ? TaskState.Open
                : TaskState.Locked;
            cells[number - 1]
                .Show(
                    new Prize(stage.Reward, stage.Amount),
                    state,
                    () => UIItemInfo.Show(stage.Reward),
                    number.ToString(CultureInfo.InvariantCulture)
                );
            if (number == current)
                cells[number - 1].frame.Sprite = Sprite.Load("ui/frame-legend");
        }
    }

    /// <summary>Scrolls to the current stage. Called a moment after opening, when the layout is done.</summary>
    void ShowCurrent() =>
        stages.Show(cells[Math.Min(EndlessLevelGenerator.GetSaveMileStone + 1, cells.Count) - 1].Get<UIRect>()!);

    static void ClickPlayEndless()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        UILoadout.Instance.Show(true);
    }
}
