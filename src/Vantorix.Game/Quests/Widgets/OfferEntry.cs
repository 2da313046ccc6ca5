namespace Vantorix.Game;

/// <summary>Something that can be had for a price, so often.</summary>
public sealed record OfferEntry(Prize Prize, IReadOnlyList<Prize> Price, Action Press)
{
    /// <summary>Bought so often, of so many. 0 of 0 for what has no limit.</summary>
    public (int Bought, int Of) Count { get; init; }

    /// <summary>What it takes to open it, while that is not reached.</summary>
    public string Lock { get; init; } = "";

    public bool IsOwned { get; init; }

    /// <summary>It can be had now, with what is to spare: a red dot.</summary>
    public bool Calls { get; init; }

    /// <summary>It is sold in the store: that is its price.</summary>
    public Product? Product { get; init; }

    /// <summary>How much there is of a money that only its own page knows.</summary>
    public int? Purse { get; init; }

    /// <summary>Under the picture in place of the amount.</summary>
    public string Label { get; init; } = "";

    /// <summary>A small picture beside the prize.</summary>
    public string Mark { get; init; } = "";

    /// <summary>What a press of the picture shows, where the prize is drawn.</summary>
    public Action? Explain { get; init; }

    public bool IsUsedUp => IsOwned || (Count.Of > 0 && Count.Bought >= Count.Of);
}
