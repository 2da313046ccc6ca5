namespace Vantorix.Game;

/// <summary>Shows what has opened since the last visit: one new thing at a time.</summary>
public sealed class UIHomeButton : Component, IBackStep
{
    const string StageKey = "FeatureStage";

    /// <summary>Who comes back after so many levels has met the older things already.</summary>
    const int LevelsToLookBack = 12;

    public GameObject? panelNewFeature;
    public Image? imgFeature;
    public Text? txtFeature, txtAbout;
    public HomeGuide? guide;

    HomeWay? shown;

    /// <summary>The panel, and then the hand that shows where the new thing is.</summary>
    public bool IsIntroducing => IsShown || guide is { IsPointing: true };

    /// <summary>The campaign level as the screen found it.</summary>
    public int lvCheck { get; private set; }

    public bool IsShown => panelNewFeature is { ActiveSelf: true };

    protected override void Wake() => lvCheck = HomeWays.Level;

    /// <summary>A stage is the level with which something is introduced.</summary>
    public static int GetStageShow(int stage) => MGEncryptedData.GetInt(StageKey + stage);

    public static void SetStageShow(int stage, int value) => MGEncryptedData.SetInt(StageKey + stage, value);

    HomeWay? Next() => HomeWays.All
        .Where(way => way.Introduced > 1 && way.Introduced <= lvCheck && way.Introduced > lvCheck - LevelsToLookBack && way.IsOpen && way.Exists && way.IsWanted())
        .OrderBy(static way => way.Introduced)
        .FirstOrDefault(static way => GetStageShow(way.Introduced) == 0);

    public bool IsShowNewFeature() => Next() != null;

    public void CheckShowNewFeature()
    {
        if (panelNewFeature == null || Next() is not { } way)
            return;
        SetStageShow(way.Introduced, 1);
        imgFeature!.Sprite = Sprite.Load(way.Picture);
        txtFeature!.Key = way.Text;
        if (txtAbout != null)
            txtAbout.Value = LocalizationManager.Instance.GetLocalizedValueWithDefault(way.About, "");
        shown = way;
        panelNewFeature.SetActive(true);
    }

    bool IBackStep.GoBack()
    {
        if (!IsShown)
            return false;
        ClickTapClose();
        return true;
    }

    public void ClickTapClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        panelNewFeature?.SetActive(false);
        if (shown != null)
            guide?.PointAt(shown);
    }
}
