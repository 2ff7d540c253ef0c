/*
 * Compiles a piece of code in memory, runs one analyzer over it and returns that analyzer's
 * diagnostics without the compiler's own.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Tests;

static class Findings
{
    /// <summary>What the analyzer says of code that compiles.</summary>
    public static async Task<ImmutableArray<Diagnostic>> Of<TAnalyzer>(string code) where TAnalyzer : DiagnosticAnalyzer, new()
    {
        // The assemblies the test process was started with serve as references, so the code can
        // use .NET and Runtime types.
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(path => MetadataReference.CreateFromFile(path));
        var compilation = CSharpCompilation.Create("Test", [CSharpSyntaxTree.ParseText(code)], references, new(OutputKind.DynamicallyLinkedLibrary));
        // Code with a mistake of its own could give misleading findings, so it fails here first;
        // warnings pass.
        Assert.Empty(compilation.GetDiagnostics().Where(found => found.Severity == DiagnosticSeverity.Error));
        return await compilation.WithAnalyzers([new TAnalyzer()]).GetAnalyzerDiagnosticsAsync();
    }
}
