using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Shows all mixed variants of a skin one after another, and a random one enlarged. F2 picks another.
/// </summary>
public sealed class VariantGallery : Component
{
    const int MaxVariants = 35;
    const int Columns = 5;
    const int Ship = 1;
    const float Pause = 0.05f;
    const float Top = 2.3f;
    const float Step = 1.32f;

    readonly List<(MGShipSkin Skin, TextMesh Number)> shown = [];
    MGShipSkin large = null!;
    Text title = null!;
    Text numbers = null!;
    SkinSet[]? sets;
    string loadTime = "";

    public static void Register() =>
        Scenes.Register(
            nameof(VariantGallery),
            static () => new GameObject(nameof(VariantGallery)).Add<VariantGallery>()
        );

    protected override void Start()
    {
        (title, numbers) = GalleryText.Make();
        title.FontSize = 28;
        large = Add(new Vector2(0, 4.2f), 1.9f);
        double loadStart = Time.UnscaledNow;
        MGDownloadManager.Instance.LoadShipSpriteBundles(
            Ship,
            0,
            loadedSets =>
            {
                if (!this.IsAlive())
                    return;
                sets = loadedSets;
                loadTime = string.Create(
                    CultureInfo.InvariantCulture,
                    $"Load time: {Time.UnscaledNow - loadStart:0.00} s"
                );
                numbers.Value = loadedSets == null ? "The server does not answer" : loadTime;
                if (loadedSets != null)
                    StartRoutine(ShowAll());
            }
        );
    }

    protected override void Update()
    {
        if (Input.KeyDown(Key.F2))
            ShowAnother();
    }

    public void ShowAnother()
    {
        if (sets == null)
            return;
        SkinVariantData variant = SkinVariantData.Of(SkinVariantData.Draw(large.Parts.Length), large.Parts.Length);
        large.ApplyVariant(variant.Number, sets);
        title.Value = $"#{variant.Number}  {variant.ColoredBonuses}";
    }

    IEnumerator ShowAll()
    {
        ulong total = (ulong)Math.Pow(MGDownloadManager.VariantCount, large.Parts.Length);
        for (ulong number = 0; number < total; number++)
        {
            AddSmall(number);
            numbers.Value = $"{loadTime}  Count: {number + 1}";
            if (number % 30 == 0)
                ShowAnother();
            yield return Wait.RealSeconds(Pause);
        }
    }

    /// <summary>Adds a variant to the grid. Once the grid is full, it replaces the oldest one.</summary>
    void AddSmall(ulong number)
    {
        int place = (int)(number % MaxVariants);
        if (place == shown.Count)
        {
            MGShipSkin skin = Add(
                new Vector2((place % Columns - (Columns - 1) / 2f) * 1.4f, Top - place / Columns * Step),
                0.66f
            );
            TextMesh label = new GameObject("Number", parent: skin.Transform).Add<TextMesh>();
            label.Transform.LocalPosition = new Vector2(0, -1);
            label.Transform.LocalScale = new Vector2(1.3f);
            shown.Add((skin, label));
        }
        shown[place].Skin.ApplyVariant(number, sets!);
        shown[place].Number.Value = $"#{number}";
    }

    MGShipSkin Add(Vector2 position, float size)
    {
        Transform holder = new GameObject("Skin", parent: Transform).Transform;
        holder.LocalPosition = position;
        holder.LocalScale = new Vector2(size);
        MGShipSkin skin = MGShipSkin.ForMenu(Ship, 0, holder, othersCostume: 0);
        skin.ActivateEvolve();
        return skin;
    }
}
