using Pelwick.Tests;
using Xunit.v3;

// The game's state is static, as one process plays one game: tests take turns.
[assembly: Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]
[assembly: ErrorsAtTable]
[assembly: TestCollectionOrderer(typeof(ByName))]
[assembly: TestMethodOrderer(typeof(ByName))]
// Rows of a table run as they are written.
[assembly: TestCaseOrderer(typeof(UnorderedTestCaseOrderer))]
