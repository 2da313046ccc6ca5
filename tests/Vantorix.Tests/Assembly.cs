// The engine has only one world per process, so tests cannot run in parallel.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
[assembly: TestCollectionOrderer("Vantorix.Tests." + nameof(Vantorix.Tests.FixedOrder), "Vantorix.Tests")]
