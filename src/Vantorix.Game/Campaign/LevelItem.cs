using System.Globalization;

namespace Vantorix.Game;

/// <summary>A level on the map.</summary>
public sealed class LevelItem : Component
{
    const int BossEvery = 4;
    const float BossSize = 1.22f;

    public int level;

    /// <summary>The level is open.</summary>
    public bool active = true;

    public Image img = null!;
    public Text mesh = null!;
    public Button btnLevel = null!;
    public StarOfLevel star = null!;
    public GameObject locked = null!;

    /// <summary>The road to the next level.</summary>
    public Image[] dots = [];

    bool IsBoss => level % BossEvery == 0;

    protected override void Wake() => btnLevel.OnClick.Set(ClickLevel);

    protected override void Start() => ScrollItem();

    public void Place(Vector2 at, Vector2? next)
    {
        Get<UIRect>()!.AnchoredPosition = at;
        for (int i = 0; i < dots.Length; i++)
        {
            dots[i].GameObject.SetActive(next != null);
            dots[i].Rect.AnchoredPosition = (next.GetValueOrDefault() - at) * (i + 1.7f) / (dots.Length + 2.4f);
        }
    }

    /// <summary>Takes on the look of what the level is to the player.</summary>
    public void ScrollItem()
    {
        UIChooseLevel map = UIChooseLevel.instance!;
        active = level <= Math.Max(map.passlevel, DecodeData.Get(GAMESTATE.LEVEL, 1));
        bool isFocus = level == map.levelInFocus;
        int stars = active ? UIChooseLevel.StarsOf(level) : 0;
        img.Sprite = Sprite.Load(!active ? "ui/level-locked" : isFocus ? "ui/level-next" : IsBoss ? "ui/level-boss" : stars > 2 ? "ui/level-done" : "ui/level-open");
        img.Transform.LocalScale = new Vector2(IsBoss ? BossSize : 1);
        mesh.Value = active ? level.ToString(CultureInfo.InvariantCulture) : "";
        locked.SetActive(!active);
        star.Show(stars);
        foreach (Image dot in dots)
            dot.Color = level < map.passlevel ? Color.White : new Color(0.45f, 0.5f, 0.65f, 0.6f);
        if (isFocus)
            SetFxSelect();
    }

    void SetFxSelect()
    {
        UIChooseLevel map = UIChooseLevel.instance!;
        map.fxSelectLV.Transform.SetParent(Transform, keepWorld: false);
        map.fxSelectLV.Transform.LocalScale = Vector2.One;
        map.fxSelectLV.AnchoredPosition = default;
        map.fxSelectLV.GameObject.SetActive(true);
        Transform.SetAsLastSibling();
    }

    public void ClickLevel()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (!EnergyTimeManager.CheckEnoughEnergy(ItemManager.costEnergyCampaign))
        {
            PopupBonusEnergy.Show();
            return;
        }
        int stars = UIChooseLevel.StarsOf(level);
        Log.Info("ClickLevel:" + stars);
        GameManager.difficultLevelCampaign = Math.Min(stars, 2);
        if (active)
            GoPlayScene();
        else
            Refuse();
    }

    void Refuse()
    {
        Tweens.KillAll(img.GameObject, complete: true);
        img.Transform.ShakeRotation(0.4f, 14, 12);
    }

    void GoPlayScene()
    {
        GameManager.levelScene = level;
        if (!ItemManager.CheckSetPaidUser(true))
            UICustomItem.Instance.Show(false);
    }
}
