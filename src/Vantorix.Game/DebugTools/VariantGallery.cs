using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Shows the variants of a skin, in which each part of the ship can have other colours. They appear one after another
/// in a grid. Above it, a large ship wears a random variant. F2 gives it another one.
/// </summary>
public sealed class VariantGallery : Component
{
    const int ShipNumber = 1;
    const int DefaultSkin = 0;
    const float SecondsPerVariant = 0.05f;

    /// <summary>After so many variants in the grid, the large ship gets another one.</summary>
    const int VariantsPerChangeOfLargeShip = 30;

    const int GridRows = 7;
    const int GridColumns = 5;

    /// <summary>Height of the first row.</summary>
    const float GridTop = 2.3f;
    const float RowHeight = 1.32f;
    const float ColumnWidth = 1.4f;

    readonly List<(ShipSkin Skin, WorldText Number)> grid = [];
    ShipSkin largeShip = null!;
    Text titleText = null!;
    Text numbersText = null!;
    SkinVariantSet[]? skinSets;
    string loadTimeText = "";

    public static void Register() =>
        Scenes.Register(
            nameof(VariantGallery),
            static () => new GameObject(nameof(VariantGallery)).Add<VariantGallery>()
        );

    protected override void Start()
    {
        (titleText, numbersText) = GalleryText.Create();
        titleText.FontSize = 28;
        largeShip = AddShip(new Vector2(0, 4.2f), 1.9f);
        double loadStart = Time.UnscaledNow;
        SkinVariantDownloader.Instance.LoadVariants(
            ShipNumber,
            DefaultSkin,
            loadedSets =>
            {
                if (this.Exists())
                    OnVariantsLoaded(loadedSets, Time.UnscaledNow - loadStart);
            }
        );
    }

    /// <param name="loadedSets">Null if the server has not answered.</param>
    void OnVariantsLoaded(SkinVariantSet[]? loadedSets, double seconds)
    {
        skinSets = loadedSets;
        loadTimeText = string.Create(CultureInfo.InvariantCulture, $"Load time: {seconds:0.00} s");
        if (loadedSets == null)
        {
            numbersText.Value = "The server does not answer";
            return;
        }
        numbersText.Value = loadTimeText;
        StartRoutine(ShowAll());
    }

    protected override void Update()
    {
        if (Input.WasKeyPressed(Key.F2))
            ChangeLargeShip();
    }

    /// <summary>Gives the large ship a random variant.</summary>
    void ChangeLargeShip()
    {
        if (skinSets == null)
            return;
        int partCount = largeShip.VariantSprites.Parts.Length;
        SkinVariant variant = SkinVariant.Of(SkinVariant.PickNumber(partCount), partCount);
        largeShip.VariantSprites.Apply(variant.Number, skinSets);
        titleText.Value = $"#{variant.Number}  {variant.ColoredBonusText}";
    }

    IEnumerator ShowAll()
    {
        ulong total = (ulong)Math.Pow(SkinVariantDownloader.VariantCount, largeShip.VariantSprites.Parts.Length);
        for (ulong number = 0; number < total; number++)
        {
            AddToGrid(number);
            numbersText.Value = $"{loadTimeText}  Count: {number + 1}";
            if (number % VariantsPerChangeOfLargeShip == 0)
                ChangeLargeShip();
            yield return Wait.RealSeconds(SecondsPerVariant);
        }
    }

    /// <summary>Adds a variant to the grid. Once the grid is full, it replaces the oldest one.</summary>
    void AddToGrid(ulong number)
    {
        int place = (int)(number % (GridRows * GridColumns));
        bool isPlaceEmpty = place == grid.Count;
        if (isPlaceEmpty)
        {
            float columnFromCenter = place % GridColumns - (GridColumns - 1) / 2f;
            int row = place / GridColumns;
            ShipSkin skin = AddShip(new Vector2(columnFromCenter * ColumnWidth, GridTop - row * RowHeight), 0.66f);
            WorldText label = new GameObject("Number", parent: skin.Transform).Add<WorldText>();
            label.Transform.LocalPosition = new Vector2(0, -1);
            label.Transform.LocalScale = new Vector2(1.3f);
            grid.Add((skin, label));
        }
        grid[place].Skin.VariantSprites.Apply(number, skinSets!);
        grid[place].Number.Value = $"#{number}";
    }

    ShipSkin AddShip(Vector2 position, float size)
    {
        Transform holder = new GameObject("Skin", parent: Transform).Transform;
        holder.LocalPosition = position;
        holder.LocalScale = new Vector2(size);
        ShipSkin skin = ShipSkin.CreateForMenu(ShipNumber, DefaultSkin, holder, otherPlayersCostume: 0);
        skin.StartEvolving();
        return skin;
    }
}
