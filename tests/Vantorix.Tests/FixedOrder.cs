using Xunit.Abstractions;

namespace Vantorix.Tests;

/// <summary>
/// Runs the test classes in the same order each time. Otherwise, xUnit chooses a random one, and a test that depends on
/// another would only fail now and then. To find such tests, set VANTORIX_TEST_ORDER to any number, which shuffles them.
/// </summary>
public sealed class FixedOrder : ITestCollectionOrderer
{
    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> testCollections)
    {
        ITestCollection[] sorted =
        [
            .. testCollections.OrderBy(static collection => collection.DisplayName, StringComparer.Ordinal),
        ];
        if (int.TryParse(Environment.GetEnvironmentVariable("VANTORIX_TEST_ORDER"), out int seed))
            new Random(seed).Shuffle(sorted);
        return sorted;
    }
}
