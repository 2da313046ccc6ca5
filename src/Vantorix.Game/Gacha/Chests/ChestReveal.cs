using System.Collections;

namespace Vantorix.Game;

/// <summary>The opening of a chest: it flies in, shakes and bursts open, and its items leap out one by one.</summary>
public sealed class ChestReveal : Component
{
    const float FlySeconds = 0.45f;
    const float TrembleSeconds = 0.55f;
    const float ItemInterval = 0.16f;
    const float LeapSeconds = 0.42f;
    const float CellWidth = 176;
    const float CellHeight = 200;

    static readonly Vector2 Place = new(0, -250);
    static readonly Vector2 ItemsCenter = new(0, 140);

    public Image imgChest = null!;
    public Image rays = null!;
    public List<ItemRewardAll> cells = [];
    public Button btnClose = null!;
    public Text txtTap = null!;

    bool isDone;

    static ChestReveal? opening;

    /// <summary>
    /// Whether a chest is being opened. The top bar waits for its end, because new amounts would give the contents
    /// away.
    /// </summary>
    public static bool IsAnyOpening => opening.IsAlive() && opening.GameObject.Active;

    protected override void Start() => btnClose.OnClick.Set(Close);

    public void Show(TypeChest kind, Vector2 from, RewardList items)
    {
        GameObject.SetActive(true);
        txtTap.GameObject.SetActive(false);
        isDone = false;
        opening = this;
        rays.Color = rays.Color.WithAlpha(0);
        foreach (ItemRewardAll cell in cells)
            cell.Clear();
        StartRoutine(Play(ChestRow.Pictures[(int)kind], from, items));
    }

    IEnumerator Play(string picture, Vector2 from, RewardList items)
    {
        Transform chest = imgChest.Transform;
        UIRect rect = imgChest.Rect;
        imgChest.Sprite = Sprite.Load(picture);
        Tweens.KillAll(chest.GameObject);
        chest.LocalScale = new Vector2(0.5f);
        rect.AnchoredPosition = from - Transform.Position;
        rect.TweenAnchored(Place, FlySeconds).Ease(Ease.OutCubic).Unscaled();
        chest.TweenScale(1, FlySeconds).Ease(Ease.OutBack).Unscaled();
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_MINI_FLY, isOneShot: true);
        yield return Wait.RealSeconds(FlySeconds);
        chest.ShakeRotation(TrembleSeconds, 16, 18).Unscaled();
        yield return Wait.RealSeconds(TrembleSeconds);
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_OPEN_CHEST, isOneShot: true);
        imgChest.Sprite = Sprite.Load(picture + "-open");
        chest.PunchScale(new Vector2(0.28f), 0.45f, 2).Unscaled();
        rays.TweenAlpha(0.5f, 0.3f).Unscaled();
        for (int i = 0; i < Math.Min(items.Ids.Count, cells.Count); i++)
        {
            Leap(i, items);
            yield return Wait.RealSeconds(ItemInterval);
        }
        yield return Wait.RealSeconds(LeapSeconds);
        txtTap.GameObject.SetActive(true);
        isDone = true;
        opening = null;
    }

    void Leap(int index, RewardList items)
    {
        ItemRewardAll cell = cells[index];
        cell.Show((TypeRewardAll)items.Ids[index], items.Amounts[index], "");
        UIRect rect = cell.GameObject.Get<UIRect>()!;
        Vector2 goal = PlaceOf(index, Math.Min(items.Ids.Count, cells.Count));
        Vector2 peak = new(goal.X * 0.6f, goal.Y + 120);
        rect.AnchoredPosition = Place;
        cell.Transform.LocalScale = new Vector2(0.2f);
        cell.Transform.TweenScale(1, LeapSeconds).Ease(Ease.OutBack).Unscaled();
        Tween
            .Value(
                0,
                1,
                LeapSeconds,
                t =>
                {
                    Vector2 rising = Vector2.Lerp(Place, peak, t);
                    Vector2 falling = Vector2.Lerp(peak, goal, t);
                    rect.AnchoredPosition = Vector2.Lerp(rising, falling, t);
                },
                cell.GameObject
            )
            .Ease(Ease.OutCubic)
            .Unscaled();
        SoundManager.instance.PlaySoundUI("pickup", isOneShot: true);
    }

    /// <summary>Returns the position of an item in rows of three, the last row centred.</summary>
    static Vector2 PlaceOf(int index, int count)
    {
        const int Columns = 3;
        int countInRow = Math.Min(Columns, count - index / Columns * Columns);
        return ItemsCenter
            + new Vector2(
                (index % Columns - (countInRow - 1) / 2f) * CellWidth,
                (count > Columns ? CellHeight / 2 : 0) - index / Columns * CellHeight
            );
    }

    public void Close()
    {
        if (!isDone)
            return;
        SoundManager.PlayClick();
        GameObject.SetActive(false);
        if (ItemManager.isHome)
            HomeController.Instance.isOpenChest = false;
    }
}
