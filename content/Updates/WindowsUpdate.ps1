# Puts a new version in the place of the one that has just been closed, and starts it. If anything goes wrong, the old
# version comes back. The game writes install.json beside this script and starts it; see WindowsGameUpdater.
param([Parameter(Mandatory = $true)][string] $ConfigPath)

$ErrorActionPreference = 'Stop'
$SecondsToClose = 60
$SecondsToProve = 10

$work = Split-Path -Parent ([IO.Path]::GetFullPath($ConfigPath))
$config = [IO.File]::ReadAllText($ConfigPath) | ConvertFrom-Json
$install = [IO.Path]::GetFullPath($config.installDirectory).TrimEnd('\', '/') + [IO.Path]::DirectorySeparatorChar
$fresh = Join-Path $work 'new'
$backup = Join-Path $work "old-$($config.expectedVersion)"
$replaced = New-Object Collections.Generic.List[string]

function Note([string] $text) {
    [IO.File]::AppendAllText((Join-Path $work 'install.log'), "$([DateTime]::Now.ToString('s')) $text`n")
}

function Clear-Folder([string] $path) {
    if (Test-Path -LiteralPath $path) { Remove-Item -LiteralPath $path -Recurse -Force }
}

function Move-File([string] $from, [string] $to) {
    [void] [IO.Directory]::CreateDirectory((Split-Path -Parent $to))
    [IO.File]::Move($from, $to)
}

# Unpacks from the very bytes that were checked: nobody can write to the archive while it is open here.
function Expand-Checked {
    Add-Type -AssemblyName System.IO.Compression, System.IO.Compression.FileSystem
    $stream = [IO.File]::Open($config.archive, 'Open', 'Read', 'Read')
    try {
        $hash = [BitConverter]::ToString([Security.Cryptography.SHA256]::Create().ComputeHash($stream)).Replace('-', '')
        if ($hash -ne $config.sha256) { throw 'The archive is not the one that was published.' }
        $stream.Position = 0
        $archive = New-Object IO.Compression.ZipArchive $stream
        $names = @($archive.Entries | Where-Object { $_.Name } | ForEach-Object { $_.FullName.Replace('\', '/') })
        foreach ($name in $names) {
            if (-not [IO.Path]::GetFullPath([IO.Path]::Combine($install, $name)).StartsWith($install, [StringComparison]::Ordinal)) { throw "The archive reaches for $name." }
        }
        if ($names -notcontains (Split-Path -Leaf $config.executable)) { throw 'The archive holds no game.' }
        foreach ($entry in $archive.Entries | Where-Object { $_.Name }) {
            $path = Join-Path $fresh $entry.FullName
            [void] [IO.Directory]::CreateDirectory((Split-Path -Parent $path))
            [IO.Compression.ZipFileExtensions]::ExtractToFile($entry, $path)
        }
        return $names
    }
    finally { $stream.Dispose() }
}

function Restore-Old {
    foreach ($name in $replaced) {
        $target = Join-Path $install $name
        if (Test-Path -LiteralPath $target) { Remove-Item -LiteralPath $target -Force }
        $old = Join-Path $backup $name
        if (Test-Path -LiteralPath $old) { Move-File $old $target }
    }
}

function Start-Game { Start-Process -FilePath $config.executable -WorkingDirectory $install -PassThru }

# A process that stands in the folder would keep its files.
[Environment]::CurrentDirectory = $work
Set-Location -LiteralPath $work
try {
    $game = Get-Process -Id $config.processId -ErrorAction SilentlyContinue
    if ($game -and -not $game.WaitForExit($SecondsToClose * 1000)) {
        Note 'The game is still running; nothing was changed.'
        exit 1
    }
    # What lies here comes from an update that was interrupted, and may be all that is left of the old version.
    if (Test-Path -LiteralPath $backup) {
        Get-ChildItem -LiteralPath $backup -Recurse -File | ForEach-Object { $replaced.Add($_.FullName.Substring($backup.Length + 1)) }
        Restore-Old
        $replaced.Clear()
    }
    Clear-Folder $fresh
    foreach ($name in Expand-Checked) {
        $target = Join-Path $install $name
        if (Test-Path -LiteralPath $target) { Move-File $target (Join-Path $backup $name) }
        $replaced.Add($name)
        Move-File (Join-Path $fresh $name) $target
    }
    $game = Start-Game
    if ($game.WaitForExit($SecondsToProve * 1000) -and $game.ExitCode -ne 0) { throw "The new version ended at once with $($game.ExitCode)." }
    Clear-Folder $backup
    Clear-Folder $fresh
    Note 'The new version runs.'
}
catch {
    Note "$_ The old version stays."
    Restore-Old
    [void] (Start-Game)
    exit 1
}
