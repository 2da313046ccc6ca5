/*
 * Presents a finished upgrade. TalentScreen raises the level first and then calls Show, which
 * takes the talent's current level as the new one and derives the old value from the level below.
 * Close hides the object, and the screen's back key uses it too while the panel is open.
 */
using System.Globalization;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Shows the result of an upgrade: the old value and the new one.</summary>
public class TalentResultPanel : Component
{
    public Transform Panel = null!;
    public Image Frame = null!;
    public Image Icon = null!;
    public Text NameText = null!;
    public Text LevelText = null!;
    public Text EffectText = null!;
    public Text OldValueText = null!;
    public Text NewValueText = null!;

    public void Show(Talent talent)
    {
        int level = talent.Level;
        LocalizationManager texts = LocalizationManager.Instance;
        Frame.Sprite = Sprite.Load(TalentButton.GetFrameSprite(talent, level));
        Icon.Sprite = talent.LoadIcon();
        NameText.Value = texts.GetText(talent.NameKey);
        // From the top level on, a fixed title replaces the number.
        LevelText.Value =
            level >= talent.MaxLevel
                ? texts.GetText("title_max")
                : texts.GetText("level_number", level.ToString(CultureInfo.InvariantCulture));
        EffectText.Value = talent.DescribeEffect(level);
        OldValueText.Value = talent.FormatValue(level - 1);
        NewValueText.Value = talent.FormatValue(level);
        GameObject.SetActive(true);
        // Restarts from 60% on each call, so a reused panel grows in again; OutBack overshoots
        // full size briefly before settling.
        Panel.LocalScale = new Vector2(0.6f);
        Panel.TweenScale(1, 0.35f).Ease(Ease.OutBack);
        NewValueText.Transform.BounceScale(new Vector2(0.5f), 0.7f, 3).Delay(0.3f);
    }

    public void Close()
    {
        SoundManager.PlayClick();
        GameObject.SetActive(false);
    }
}
