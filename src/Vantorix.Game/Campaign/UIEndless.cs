using System.Globalization;

namespace Vantorix.Game;

/// <summary>The endless mode on the map: the stage that is played, how far it was flown, and what it pays.</summary>
public sealed class UIEndless : Component
{
    public Text txtStage = null!, txtProgress = null!, txtReward = null!;
    public Image progress = null!, imgReward = null!;
    public Button btnPlayEndless = null!;

    protected override void OnEnable()
    {
        EndlessLevelGenerator.StayAtTheLast();
        EndlessMilestone stage = EndlessLevelGenerator.Current;
        int highest = Math.Min(EndlessLevelGenerator.GetHighestWave(), stage.Target);
        txtStage.Value = $"{LocalizationManager.Instance.GetLocalizedValue(LocalizationKey.msg_stage)} {EndlessLevelGenerator.GetSaveMileStone}";
        txtProgress.Value = string.Create(CultureInfo.InvariantCulture, $"{highest}/{stage.Target}");
        progress.Fill = (float)highest / stage.Target;
        imgReward.Sprite = Rewards.Icon(stage.Reward);
        txtReward.Value = Rewards.AmountText(stage.Reward, stage.Amount, "");
        btnPlayEndless.OnClick.Set(ClickPlayEndless);
    }

    static void ClickPlayEndless()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        UICustomItem.Instance.Show(true);
    }
}
