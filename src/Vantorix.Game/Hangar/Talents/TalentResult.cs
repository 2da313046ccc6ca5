/*
 * Fills a result panel from a talent whose level has already been raised, so its current level
 * counts as the new one and the level below as the old one. Show sets images and texts before it
 * activates the object and starts the animations; Close hides it again.
 */
using System.Globalization;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Shows the result of an upgrade: the old value and the new one.</summary>
public class TalentResult : Component
{
    public Transform panel = null!;
    public Image frame = null!;
    public Image icon = null!;
    public Text txtName = null!;
    public Text txtLevel = null!;
    public Text txtDetail = null!;
    public Text txtOld = null!;
    public Text txtNew = null!;

    public void Show(Talent talent)
    {
        int level = talent.Level;
        LocalizationManager texts = LocalizationManager.Instance;
        frame.Sprite = Sprite.Load(UITalentItem.FrameOf(talent, level));
        icon.Sprite = Sprite.Load($"icons/{talent.Icon}");
        txtName.Value = texts.GetLocalizedValue(talent.NameKey);
        txtLevel.Value =
            level >= talent.TopLevel
                ? texts.GetLocalizedValue("title_max")
                : texts.GetLocalizedValue("grade_with_value", level.ToString(CultureInfo.InvariantCulture));
        txtDetail.Value = talent.Detail(level);
        // Needs a level of at least 1: at level 5, the old value is that of level 4.
        txtOld.Value = talent.ValueAt(level - 1);
        txtNew.Value = talent.ValueAt(level);
        GameObject.SetActive(true);
        panel.LocalScale = new Vector2(0.6f);
        panel.TweenScale(1, 0.35f).Ease(Ease.OutBack);
        // Starts after 0.3 s, just before the panel's 0.35 s scaling ends.
        txtNew.Transform.PunchScale(new Vector2(0.5f), 0.7f, 3).Delay(0.3f);
    }

    public void Close()
    {
        SoundManager.PlayClick();
        GameObject.SetActive(false);
    }
}
