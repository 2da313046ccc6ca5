using System.Collections;
using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>Access to the array in a table, whatever its elements are.</summary>
interface IShipTable
{
    Array Elements { get; }
}

/// <summary>A list with one element per ship. It is indexed by the number of the ship, from 1.</summary>
[CollectionBuilder(typeof(ShipTable), nameof(ShipTable.Create))]
public readonly struct ShipTable<T>(T[] elements) : IReadOnlyCollection<T>, IShipTable
{
    public ShipTable(int shipCount)
        : this(new T[shipCount]) { }

    public int Count => elements.Length;

    Array IShipTable.Elements => elements;

    public ref T this[int ship] => ref elements[ship - 1];

    public void Clear() => Array.Clear(elements);

    /// <summary>For <c>foreach</c>, which allocates nothing this way.</summary>
    public ReadOnlySpan<T>.Enumerator GetEnumerator() => new ReadOnlySpan<T>(elements).GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => ((IEnumerable<T>)elements).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => elements.GetEnumerator();
}

/// <summary>Creates tables from collection expressions.</summary>
public static class ShipTable
{
    public static ShipTable<T> Create<T>(ReadOnlySpan<T> elements) => new(elements.ToArray());
}
